using System.Numerics;
using Engine;
using Match3.ECS;

namespace Match3.View;

/// <summary>Shows developers where items fall: each path from its head (a cross) down, portals included.</summary>
public static class FallPathLines
{
    /// <param name="toWorld">The middle of a cell.</param>
    public static void Draw(FallingModel falling, Func<IntVector2, Vector3> toWorld, float seconds)
    {
        if (!DebugLines.Visible)
            return;
        foreach (var top in falling.GetTopPositions())
        {
            var head = toWorld(top);
            var arm = new Vector3(0.1f, 0.1f, 0);
            DebugLines.Draw(head - arm, head + arm, Color.Red, seconds);
            DebugLines.Draw(head - arm with { X = -arm.X }, head + arm with { X = -arm.X }, Color.Red, seconds);
        }
        foreach (var cell in falling.DownflowForward())
        {
            var next = cell;
            if (falling.TryFallDown(ref next))
                DebugLines.Draw(toWorld(cell), toWorld(next), Color.Green, seconds);
        }
    }
}
