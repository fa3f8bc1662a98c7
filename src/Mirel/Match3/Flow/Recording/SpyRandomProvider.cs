/*
 * Draws numbers as its base class does and reports each draw to the spy first. Between draws, the
 * listener callbacks add markers for moves, shuffles and dev tools. The constructor subscribes to
 * the shared listeners through a holder, which Dispose releases.
 */
using Match3.ECS.Components.Reactions;
using Match3.ECS.Listeners;

namespace Match3.ECS;

/// <summary>Tells a spy of every number that is drawn, and of what happened in between.</summary>
public sealed class SpyRandomProvider : RandomProvider, IMovesListener, ICheckMovesListener, IDevToolUsedListener, IDisposable
{
    private readonly RandomProviderSpy _spy;
    private readonly ListenersHolder _listenersHolder;

    public SpyRandomProvider(int startSeed, RandomProviderSpy spy) : base(startSeed)
    {
        _spy = spy;
        _listenersHolder = new ListenersHolder(Contexts.sharedInstance.listeners);
        _listenersHolder.Subscribe<IMovesListener>(this);
        _listenersHolder.Subscribe<ICheckMovesListener>(this);
        _listenersHolder.Subscribe<IDevToolUsedListener>(this);
    }

    public override void Reset()
    {
        base.Reset();
        // This only ends the spy's comparison with a recorded log; its units and call count stay.
        _spy.Reset();
    }

    public override int Next(int minValue, int maxValue)
    {
        _spy.Next();
        return base.Next(minValue, maxValue);
    }

    /// <summary>
    /// A marker also closes the current run: the next draw opens a new unit even for the same
    /// module.
    /// </summary>
    public void OnMovesChanged(int amount) => _spy.AddMarker($"moves left: {amount}");

    public void OnMoveMade() => _spy.AddMarker("move made");

    public void OnNoMovesLeft() => _spy.AddMarker("no moves left");

    public void MovesCheckStateChanged(MoveCheckState state)
    {
        // Other states of the check leave no marker.
        if (state == MoveCheckState.NeedShuffle)
            _spy.AddMarker("shuffle gems...");
    }

    public void OnDevToolUsed(IntVector2 position, DevBoardAction act) => _spy.AddMarker($"dev tool '{act}' at ({position.x},{position.y})");

    public void Dispose() => _listenersHolder.Dispose();
}
