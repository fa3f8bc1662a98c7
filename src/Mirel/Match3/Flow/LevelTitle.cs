using Match3.Elements;

namespace Match3.Infrastructure;

/// <summary>Writes into the window's title how the level stands, for developers and for programs that play.</summary>
public sealed class LevelTitle : Component
{
    private (int Moves, int Left) _told;
    private string? _before;

    protected override void OnFrame()
    {
        if (Game.Current.Window is not { } window || Contexts.sharedInstance.state is not { hasMoves: true } state)
            return;
        int left = 0;
        foreach (var target in state.GetGroup(StateMatcher.Target))
            left += target.target.TargetAmount - target.counter.Value;
        if (_told == (state.moves.Count, left))
            return;
        _told = (state.moves.Count, left);
        _before ??= window.Title;
        var targets = state.GetGroup(StateMatcher.Target).GetEntities().OrderBy(static t => t.target.OrderId)
            .Select(static t => $"{(t.hasColor ? $"{t.color.Value}" : TargetKinds.NameOf(t.target.Type))} {t.counter.Value}/{t.target.TargetAmount}");
        window.Title = $"Mirel: level {ObjectScene.CurrentM3Level?.Title}, {_told.Moves} moves, {string.Join(", ", targets)}";
    }

    protected override void OnDestroyed()
    {
        if (Game.Current.Window is { } window && _before is not null)
            window.Title = _before;
    }
}
