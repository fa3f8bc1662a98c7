namespace Kernova.UI;

/// <summary>Keeps its rectangle inside the part of the screen that nothing covers. Where that is the whole screen, a narrow margin is left at both sides.</summary>
[Requires(typeof(Area))]
public sealed class SetCanvasBounds : Component
{
    private const float DEFAULT_ANCHOR_PADDING = 0.008f;

    [Authored] private bool _horizontalPadding;
    [Authored] private bool _verticalPadding;

    public static bool IsHasSafeArea => Screen.SafeArea != new Rect(0, 0, Screen.Width, Screen.Height);

    /// <summary>Where the free part of the screen begins, as a share of its height.</summary>
    public static float BottomAnchor => Screen.SafeArea.Y / Screen.Height;

    /// <summary>What to leave free at the left (x) and the right (y), in units of the interface.</summary>
    public static Vector2 HorizontalIndents =>
        new Vector2(Screen.SafeArea.X, Screen.Width - Screen.SafeArea.Right) * (InterfaceCamera.ScreenSize.X / Screen.Width);

    public void UpdateBounds()
    {
        var (min, max) = (Screen.SafeArea.Min / Screen.Size, Screen.SafeArea.Max / Screen.Size);
        Owner.Area!.Anchors = IsHasSafeArea
            ? new Anchors(
                new Vector2(_horizontalPadding ? min.X : 0, _verticalPadding ? min.Y : 0),
                new Vector2(_horizontalPadding ? max.X : 1, _verticalPadding ? max.Y : 1))
            : new Anchors(new Vector2(DEFAULT_ANCHOR_PADDING, 0), new Vector2(1 - DEFAULT_ANCHOR_PADDING, 1));
    }

    protected override void OnEnabled()
    {
        Screen.Changed += UpdateBounds;
        UpdateBounds();
    }

    protected override void OnDisabled() => Screen.Changed -= UpdateBounds;
}
