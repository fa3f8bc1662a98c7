using Kernova.Isometry;
using Mirel.Location.Path;

namespace Mirel.Location.Dev;

/// <summary>Draws the cells of a location and what a path finder sees in them.</summary>
public static class LocationGrid
{
    private static readonly Color GridColor = new(1, 1, 1, 0.25f);
    private static readonly Color WallColor = new(1, 0, 0, 0.8f);
    private static readonly Color ObjectColor = new(0.5f, 0, 1, 0.8f);

    /// <summary>For this frame; <see cref="DebugLines.Visible"/> must be on.</summary>
    public static void Draw()
    {
        if (LocationController.Current is null)
            return;
        var graph = LocationPathFinder.FillGraph();
        var (width, height) = (graph.GetLength(0), graph.GetLength(1));
        for (int x = 0; x <= width; x++)
            Line(new Vector2(x, 0), new Vector2(x, height), GridColor);
        for (int y = 0; y <= height; y++)
            Line(new Vector2(0, y), new Vector2(width, y), GridColor);
        for (int x = 0; x < width; x++)
        {
            for (int y = 0; y < height; y++)
            {
                if (graph[x, y] != CellTypes.FREE)
                    Cross(x, y, graph[x, y] == CellTypes.HARD_BLOCK ? WallColor : ObjectColor);
            }
        }
    }

    private static void Cross(int x, int y, Color color)
    {
        Line(new Vector2(x, y), new Vector2(x + 1, y + 1), color);
        Line(new Vector2(x + 1, y), new Vector2(x, y + 1), color);
    }

    /// <summary>Between corners of cells.</summary>
    private static void Line(Vector2 from, Vector2 to, Color color) => DebugLines.Draw(ToWorld(from), ToWorld(to), color);

    private static Vector3 ToWorld(Vector2 corner) => new(Iso.FromLocationToWorld(corner) - new Vector2(0, Iso.CellY), 0);
}
