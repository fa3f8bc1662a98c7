using System.Numerics;
using Engine;
using Match3.ECS.Extensions;
using Match3.Infrastructure.View;

namespace Match3.Infrastructure;

/// <summary>
/// Writes a good move to the log whenever the board waits for one, in pixels from the upper left as mice count them. A program
/// that holds the mouse can play by it: <c>Move 512 300 586 300</c>. Where both points are the same, a booster is to be tapped twice.
/// </summary>
public sealed class MoveTeller : Component
{
    private int _restingFrames;

    protected override void OnFrame()
    {
        var contexts = Contexts.sharedInstance;
        if (!contexts.state.isGameplayStarted || contexts.input.IsBlocked() || !contexts.IsBoardCalmed())
        {
            _restingFrames = 0;
            return;
        }
        // Told again after a while, in case the first one came to nothing.
        if (_restingFrames++ % 120 != 5 || MoveAdviser.Find(contexts) is not { } move)
            return;
        var (from, to) = (PixelOf(move.From), PixelOf(move.To));
        EngineLog.Info($"Move {from.X:0} {from.Y:0} {to.X:0} {to.Y:0}");
    }

    private static Vector2 PixelOf(IntVector2 cell)
    {
        var pixel = Camera.Main!.WorldToScreen(ViewFacade.PositionToWorld(cell));
        return new Vector2(pixel.X, Screen.Height - pixel.Y);
    }
}
