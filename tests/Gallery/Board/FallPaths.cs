/*
 * Draws the ways down a level's board as debug lines, anew in each frame. The component takes the
 * level now being played, keeps a FallingModel for it, and has Draw ask that model for the heads
 * of the paths and the step down from each cell.
 */
using System.Numerics;
using Match3.ECS;
using Match3.Infrastructure;
using Match3.Infrastructure.View;
using Mirel.App;
using Mirel.Travel;

namespace Gallery;

/// <summary>Shows where items fall on the board: a red cross at the head of each path, and green lines down, portals included.</summary>
internal sealed class FallPaths : Component
{
    private static readonly Vector3 Arm = new(0.1f, 0.1f, 0);

    private LevelConfig? _level;
    private FallingModel? _falling;

    protected override void OnCreated() => DebugLines.Visible = true;

    protected override void OnFrame()
    {
        // Between levels there is no config or no living board, and nothing is drawn.
        if (ObjectScene.CurrentM3Level?.Config is not { } level || ViewFacade.Board.Alive() is null)
            return;
        // The model is built only when the level changes, not in each frame.
        if (_level != level)
            (_level, _falling) = (level, FallingModel.Of(level));
        Draw(_falling!);
    }

    private static void Draw(FallingModel falling)
    {
        foreach (var top in falling.GetTopPositions())
        {
            var head = ViewFacade.PositionToWorld(top);
            DebugLines.Draw(head - Arm, head + Arm, Color.Red);
            // "with" binds tighter than the minus, so this is the other diagonal: from (0.1, -0.1)
            // to (-0.1, 0.1) around the head.
            DebugLines.Draw(head - Arm with { X = -Arm.X }, head + Arm with { X = -Arm.X }, Color.Red);
        }
        foreach (var cell in falling.DownflowForward())
        {
            // TryFallDown moves the cell it is given, so a copy goes in and the start of the line
            // is kept. Where it returns false, no line is drawn.
            var next = cell;
            if (falling.TryFallDown(ref next))
                DebugLines.Draw(ViewFacade.PositionToWorld(cell), ViewFacade.PositionToWorld(next), Color.Green);
        }
    }
}
