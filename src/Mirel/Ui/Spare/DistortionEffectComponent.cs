/*
 * Plays a timed ripple by scaling its object and setting the intensity of the picture's material
 * on each frame. Play starts a round, OnFrame advances it and decides at its end whether to
 * destroy, repeat or stop. While nothing plays, the Graphic is disabled.
 */
namespace Kernova.UI;

/// <summary>A ripple in what lies behind its picture: size and strength follow two curves.</summary>
[Requires(typeof(Graphic))]
public sealed class DistortionEffectComponent : Component
{
    [Authored] private Curve _distortionCurve = Curve.Linear;
    [Authored] private Curve _scaleCurve = Curve.Linear;
    [Authored] private float _effectRadiusCf = 1;
    [Authored] private float _effectTime = 1;
    [Authored] private float _effectIntensity = 1;
    [Authored] private bool _destroyWhenComplete;
    [Authored] private bool _playOnAwake;

    /// <summary>
    /// Counts the round now playing as well; 0 means idle.
    /// </summary>
    private int _roundsLeft;
    private float _timer;

    public void PlayOnce() => Play(1);

    /// <summary>Twice in a row.</summary>
    public void PlayInLoop() => Play(2);

    public void Stop()
    {
        _roundsLeft = 0;
        Get<Graphic>()!.Enabled = false;
    }

    protected override void OnCreated()
    {
        if (_playOnAwake)
            PlayOnce();
        else
            Stop();
    }

    protected override void OnFrame()
    {
        if (_roundsLeft == 0)
            return;
        _timer += Time.RealDelta;
        // A time of 0 or less keeps progress at 0, so the effect holds its start until Stop.
        float progress = _effectTime > 0 ? _timer / _effectTime : 0;
        // The destroy flag is asked before the rounds left, so with it set the object goes after
        // one round.
        if (progress < 1)
            Show(progress);
        else if (_destroyWhenComplete)
            Owner.Destroy();
        else if (_roundsLeft > 1)
            Play(_roundsLeft - 1);
        else
            Stop();
    }

    private void Play(int rounds)
    {
        (_roundsLeft, _timer) = (rounds, 0);
        Get<Graphic>()!.Enabled = true;
        // Sets the start values at once, so the values of an earlier round don't show until the
        // next frame.
        Show(0);
    }

    private void Show(float progress)
    {
        Owner.LocalScale = new Vector3(_scaleCurve.At(progress) * _effectRadiusCf);
        Get<Graphic>()!.OwnMaterial.SetFloat("_Intensity", _distortionCurve.At(progress) * _effectIntensity);
    }
}
