namespace Match3.Infrastructure.View;

/// <summary>Sludge that one hit clears.</summary>
public class SludgeBordersBuilder(SceneObject parent, int rows, int columns, M3ViewPrefabs style)
    : AbstractElementBordersBuilder(parent, rows, columns, style)
{
    protected virtual M3ViewPrefabs.SludgeBorderParts Parts => _style.SludgeBorders;

    protected override SceneObject? CreateBorderElement(int x, int y, Neighbor neighbor)
    {
        var (template, rotation) = neighbor switch
        {
            Neighbor.BR => (Parts.OuterCorner, 0),
            Neighbor.BL => (Parts.OuterCorner, 270),
            Neighbor.BR | Neighbor.BL => (Parts.Side, 270),
            Neighbor.TR => (Parts.OuterCorner, 90),
            Neighbor.BR | Neighbor.TR => (Parts.Side, 0),
            Neighbor.BL | Neighbor.TR => (Parts.Bridge, 0),
            Neighbor.BR | Neighbor.BL | Neighbor.TR => (Parts.InnerCorner, 0),
            Neighbor.TL => (Parts.OuterCorner, 180),
            Neighbor.BR | Neighbor.TL => (Parts.Bridge, 90),
            Neighbor.BL | Neighbor.TL => (Parts.Side, 180),
            Neighbor.BR | Neighbor.BL | Neighbor.TL => (Parts.InnerCorner, 270),
            Neighbor.TR | Neighbor.TL => (Parts.Side, 90),
            Neighbor.BR | Neighbor.TR | Neighbor.TL => (Parts.InnerCorner, 90),
            Neighbor.BL | Neighbor.TR | Neighbor.TL => (Parts.InnerCorner, 180),
            _ => (null, 0),
        };
        return AddElement(template, x, y, rotation);
    }
}

/// <summary>Sludge that takes more than one hit.</summary>
public sealed class ImprovedSludgeBordersBuilder(SceneObject parent, int rows, int columns, M3ViewPrefabs style)
    : SludgeBordersBuilder(parent, rows, columns, style)
{
    protected override M3ViewPrefabs.SludgeBorderParts Parts => _style.ImprovedSludgeBorders;
}
