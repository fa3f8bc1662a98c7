using Match3.Hud;

namespace Match3.Infrastructure;

/// <summary>
/// Writes a good move to the log whenever the board waits for one, in pixels from the upper left as mice count them. A program
/// that holds the mouse can play by it: <c>Move 512 300 586 300</c>. Where both points are the same, something is to be tapped twice.
/// Whoever leads the player through a place tells the same way.
/// </summary>
public sealed class MoveTeller : Component
{
    private int _restingFrames;

    /// <summary>Somebody listens.</summary>
    public static bool IsWanted { get; set; } = CommandLine.Has("--tell-moves");

    /// <param name="from">In pixels from the lower left, as touches are.</param>
    public static void Tell(Vector2 from, Vector2 to) =>
        EngineLog.Info($"Move {from.X:0} {Screen.Height - from.Y:0} {to.X:0} {Screen.Height - to.Y:0}");

    protected override void OnFrame()
    {
        if (Get<M3GuiHelper>()?.WantedGesture is { } wanted)
        {
            if (_restingFrames++ % 90 == 60)
                Tell(wanted.From, wanted.To);
            return;
        }
        var contexts = Contexts.sharedInstance;
        if (!contexts.state.isGameplayStarted || contexts.input.IsBlocked() || !contexts.IsBoardCalmed())
        {
            _restingFrames = 0;
            return;
        }
        // Told again after a while, in case the first one came to nothing.
        if (_restingFrames++ % 120 != 5 || MoveAdviser.Find(contexts) is not { } move)
            return;
        Tell(BoardPlaces.ToScreen(move.From), BoardPlaces.ToScreen(move.To));
    }
}
