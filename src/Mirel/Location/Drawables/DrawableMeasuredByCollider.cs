using Kernova.Isometry;

namespace Mirel.Location.Drawables;

/// <summary>An object that moves by itself. What it shows changes all the time, so its collider tells how much room it takes.</summary>
public abstract class DrawableMeasuredByCollider : DrawableBase
{
    private int? _shadowHeight;

    [AlwaysAlive]
    private Collider? Shape => Get<Collider>();

    public override int GetShadowHeight() =>
        _shadowHeight ??= Shape is { } shape ? Iso.CellY + (int)shape.Bounds.Size.Y : Iso.CellY * 4;

    public override float GetRenderersMaxY() => (int)(Owner.Position.Y + (Shape?.Bounds.Size.Y ?? Iso.CellY * 2.5f));

    public override float GetRenderersMaxHeight() =>
        Owner.GetAllInChildren<Graphic>(inactive: true).Select(static graphic => graphic.Bounds.Size.Y).DefaultIfEmpty().Max();
}
