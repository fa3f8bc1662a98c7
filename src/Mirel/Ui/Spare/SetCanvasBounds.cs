namespace Kernova.UI;

/// <summary>Keeps a panel inside the part of the screen that no notch covers. Without such a part it gets a narrow margin at its sides.</summary>
[Requires(typeof(Area))]
public sealed class SetCanvasBounds : Component
{
    private const float DEFAULT_ANCHOR_PADDING = 0.008f;

    [Authored] private bool _horizontalPadding;
    [Authored] private bool _verticalPadding;

    /// <summary>In pixels. Desktops have the whole screen.</summary>
    public static Rect SafeArea => SafeAreaOfDevice ?? new Rect(0, 0, Screen.Width, Screen.Height);

    public static bool IsHasSafeArea => SafeAreaOfDevice is { } area && area != new Rect(0, 0, Screen.Width, Screen.Height);

    public static float BottomAnchor => (Screen.Height - SafeArea.Height) / Screen.Height;

    /// <summary>Left and right, in pixels.</summary>
    public static Vector2 HorizontalIndents => new((int)SafeArea.X, Screen.Width - (int)(SafeArea.Width + SafeArea.X));

    internal static Rect? SafeAreaOfDevice { get; set; }

    public void UpdateBounds()
    {
        var area = SafeArea;
        Owner.Area!.Anchors = !IsHasSafeArea
            ? new Anchors(new Vector2(DEFAULT_ANCHOR_PADDING, 0), new Vector2(1 - DEFAULT_ANCHOR_PADDING, 1))
            : new Anchors(
                new Vector2(_horizontalPadding ? area.X / Screen.Width : 0, _verticalPadding ? area.Y / Screen.Height : 0),
                new Vector2(_horizontalPadding ? (area.X + area.Width) / Screen.Width : 1, _verticalPadding ? (area.Y + area.Height) / Screen.Height : 1));
    }

    protected override void OnStart() => UpdateBounds();
}
