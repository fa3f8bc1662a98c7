/*
 * Draws a line from the middle of the avatar's cell to a world point and outlines and numbers the
 * cells on the way. Draw works in cell coordinates, and Line turns both ends into world points at
 * the last step. Without an avatar nothing is drawn.
 */
using Kernova.Isometry;
using Kernova.Utils.Math;
using Mirel.Location;

namespace Mirel.Debuggers;

/// <summary>Draws the straight line from the avatar to a place, and numbers the cells that it passes.</summary>
public static class VisionLineTester
{
    private static readonly Color LineColor = new(0.5f, 0.8f, 1);
    private static readonly Color CellColor = new(0.5f, 1, 0.6f);

    /// <param name="finish">In the world.</param>
    public static void Draw(Vector2 finish)
    {
        if (LocationController.Current?.Avatar.GetAvatarObject() is not { } avatar)
            return;
        // The middle of its cell.
        var from = new Vector2(avatar.Position.X - 0.5f, avatar.Position.Y - 0.5f);
        var to = Iso.FromWorldToLocationFloat(finish);
        Line(from, to, LineColor);
        int count = 0;
        // The callback answers whether a cell blocks the view. Returning false for each one lets
        // the walk reach the far end, numbering cells from 0.
        VectorMath.VisionLine(from.X, from.Y, to.X, to.Y, (x, y) =>
        {
            DrawCell(x, y);
            DebugExtension.DrawNumber(count++, Iso.FromLocationToWorld, new Vector2(x, y), CellColor, 1);
            return false;
        }, Iso.PositionRounder);
    }

    private static void DrawCell(int x, int y)
    {
        // Cell (5, 3) spans (4, 2) to (5, 3).
        ReadOnlySpan<Vector2> corners = [new(x - 1, y - 1), new(x - 1, y), new(x, y), new(x, y - 1)];
        for (int i = 0; i < corners.Length; i++)
            Line(corners[i], corners[(i + 1) % corners.Length], CellColor);
    }

    private static void Line(Vector2 from, Vector2 to, Color color) =>
        DebugLines.Draw(new Vector3(Iso.FromLocationToWorld(from), 0), new Vector3(Iso.FromLocationToWorld(to), 0), color);
}
