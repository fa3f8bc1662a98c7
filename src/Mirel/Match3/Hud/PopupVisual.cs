namespace Match3.Hud;

public enum PopupType
{
    None = 0,
    NoMatches = 1,
    BonusTime = 5,
}

/// <summary>Grows over the board for a moment.</summary>
public sealed class PopupVisual : Component
{
    private const float StartTime = 0.4f;
    private const float AnimationTime = 0.4f;
    private const float FullTime = 1.6f;

    [Authored] private Image _popupImage;
    [Authored] private Sprite _bonusTimeSprite;
    [Authored] private Sprite _noMovesSprite;

    /// <summary>While one shows, others don't come.</summary>
    public void ShowPopup(PopupType type)
    {
        if (Owner.Active)
            return;
        _popupImage.Sprite = type == PopupType.BonusTime ? _bonusTimeSprite : _noMovesSprite;
        if (type == PopupType.NoMatches)
            AudioManager.PlaySound(M3SoundEnum.NoMatches);
        Owner.Active = true;
        (_popupImage.Alpha, _popupImage.Owner.LocalScale) = (0, new(PopIn.SmallestScale));
        StartRoutine(Play());
    }

    public void ResetPopup() => Owner.Active = false;

    private IEnumerator<Wait> Play()
    {
        yield return Wait.Seconds(StartTime);
        for (float time = 0; time < FullTime + 2 * AnimationTime; time += Time.Delta)
        {
            float left = FullTime + 2 * AnimationTime - time;
            PopIn.Show(_popupImage, Math.Clamp(MathF.Min(time, left) / AnimationTime, 0, 1));
            yield return Wait.NextFrame;
        }
        Owner.Active = false;
    }
}

/// <summary>How things grow out of nothing over the board, and go back.</summary>
internal static class PopIn
{
    public const float SmallestScale = 0.5f;

    public static readonly Curve Scale = new(new(0, SmallestScale), new(0.7f, 1.06f), new(1, 1));

    /// <param name="part">1 for all of it.</param>
    public static void Show<T>(T shown, float part) where T : Component, IFaded
    {
        shown.Alpha = MathF.Min(1, part * 3);
        shown.Owner.LocalScale = new(Scale.At(part), Scale.At(part), 1);
    }
}
