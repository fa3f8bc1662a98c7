namespace Kernova.UI;

/// <summary>A strip at the lower end of the free part of the screen. Where nothing covers the screen, it stays as it is.</summary>
[Requires(typeof(Area))]
public sealed class SafeBottomPadding : Component
{
    /// <summary>As a share of the screen's height.</summary>
    [Authored] private float _anchorSizeY;

    protected override void OnStart()
    {
        if (!SetCanvasBounds.IsHasSafeArea)
            return;
        var area = Owner.Area!;
        float bottom = SetCanvasBounds.BottomAnchor;
        area.Anchors = new Anchors(new Vector2(area.Anchors.Min.X, bottom), new Vector2(area.Anchors.Max.X, bottom + _anchorSizeY));
    }
}
