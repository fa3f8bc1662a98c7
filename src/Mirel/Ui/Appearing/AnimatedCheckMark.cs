namespace UI;

/// <summary>A check mark that is drawn and then jumps into its size.</summary>
public sealed class AnimatedCheckMark : Component
{
    private const float Length = 1.5f;
    private const float SkippedLength = 0.1f;
    private const float DrawnPart = 0.4f;
    private const float SmallSize = 0.9f;

    private float _amount;

    [Authored]
    public Image? Icon { get; set; }

    public void ShowWithoutAnimation(bool isShown) => Fill(isShown ? 1 : 0);

    /// <param name="delay">Seconds before it starts.</param>
    public void Animate(Action? callback, float delay = 0)
    {
        if (Icon.Alive() is not { } icon)
        {
            callback?.Invoke();
            return;
        }
        float length = InterfaceNeighbours.Debug.AreAnimationsSkipped ? SkippedLength : Length;
        Fill(0);
        icon.Owner.LocalScale = new Vector3(SmallSize);
        Tween.Value(icon, 0, 1, DrawnPart * length, Fill).Ease(Ease.OutCubic).After(delay).InRealTime().Then(() =>
        {
            AudioManager.GetInstance()?.PlaySound("check");
            Tween.Scale(icon.Owner, 1, (1 - DrawnPart) * length).Ease(Ease.OutElastic).InRealTime().Then(() => callback?.Invoke());
        });
    }

    /// <summary>It may have been told what to show before it was active.</summary>
    protected override void OnCreated() => Fill(_amount);

    private void Fill(float amount)
    {
        _amount = amount;
        Icon.Alive()?.FillAmount = amount;
    }
}
