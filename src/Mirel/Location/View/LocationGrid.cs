/*
 * Sends the cell borders of the current location to DebugLines, first those along one axis, then
 * those along the other; without a location it draws nothing.
 */
using Kernova.Isometry;
using Mirel.Location.Path;

namespace Mirel.Location.Dev;

/// <summary>Draws the cells of a location.</summary>
public static class LocationGrid
{
    private static readonly Color GridColor = new(1, 1, 1, 0.25f);

    /// <summary>For this frame; <see cref="DebugLines.Visible"/> must be on.</summary>
    public static void Draw()
    {
        if (LocationController.Current?.Size is not { X: var width, Y: var height })
            return;
        // Up to and including the width: 3 cells have 4 borders.
        for (int x = 0; x <= width; x++)
            Line(new Vector2(x, 0), new Vector2(x, height), GridColor);
        for (int y = 0; y <= height; y++)
            Line(new Vector2(0, y), new Vector2(width, y), GridColor);
    }

    /// <summary>Between corners of cells.</summary>
    private static void Line(Vector2 from, Vector2 to, Color color) => DebugLines.Draw(ToWorld(from), ToWorld(to), color);

    /// <summary>
    /// A whole CellY down: LocationBlockCells centres its tile half a CellY down, so this is that
    /// tile's lowest corner.
    /// </summary>
    private static Vector3 ToWorld(Vector2 corner) => new(Iso.FromLocationToWorld(corner) - new Vector2(0, Iso.CellY), 0);
}
