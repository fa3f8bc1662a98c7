namespace Match3.Infrastructure.View;

/// <summary>Amber grows together where it touches; what stands alone has no outline.</summary>
public sealed class AmberBordersBuilder(SceneObject parent, int rows, int columns, M3ViewPrefabs style)
    : AbstractElementBordersBuilder(parent, rows, columns, style)
{
    protected override SceneObject? CreateBorderElement(int x, int y, Neighbor neighbor)
    {
        var parts = _style.AmberBorders;
        return AddElement(neighbor switch
        {
            Neighbor.BR | Neighbor.BL => parts.Top,
            Neighbor.BR | Neighbor.TR => parts.Left,
            Neighbor.BL | Neighbor.TL => parts.Right,
            Neighbor.TR | Neighbor.TL => parts.Bottom,
            _ when int.PopCount((int)neighbor) > 2 => parts.Center,
            _ => null,
        }, x, y, 0);
    }
}
