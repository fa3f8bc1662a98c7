namespace Mirel.Travel;

/// <summary>A plain colour over the loading screen's picture. Behind it the picture can change unseen.</summary>
public sealed class LoadingScreenFader : MBSingleton<LoadingScreenFader>
{
    [Authored] private Image? _fader;

    public void EnableFader(bool isOn) => _fader!.Enabled = isOn;

    public void FadeImmediately() => SetFaderAlpha(1);

    /// <param name="duration">In seconds of real time.</param>
    public void Fade(float duration) => Change(0, 1, duration);

    /// <inheritdoc cref="Fade"/>
    public void Unfade(float duration) => Change(1, 0, duration);

    private void Change(float from, float to, float duration)
    {
        StopRoutines();
        StartRoutine(Run());

        IEnumerator<Wait> Run()
        {
            for (float part = 0; part < 1; part += Time.RealDelta / duration)
            {
                SetFaderAlpha(from + (to - from) * part);
                yield return Wait.NextFrame;
            }
            SetFaderAlpha(to);
        }
    }

    /// <summary>What the player sees through it can be touched.</summary>
    private void SetFaderAlpha(float alpha)
    {
        _fader!.Alpha = alpha;
        _fader.CatchesTouches = alpha > 0.5f;
    }
}
