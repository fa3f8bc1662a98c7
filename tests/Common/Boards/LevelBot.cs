using Match3;
using Match3.ECS;
using Match3.ECS.Extensions;
using Match3.ECS.Listeners;
using Match3.Infrastructure;
using Match3.Infrastructure.Logic;

namespace Common;

/// <summary>Plays a level to its end through the same input as a player, by simple rules.</summary>
public sealed class LevelBot : IMovesListener, IGameCompleteListener, IDisposable
{
    /// <summary>Two minutes of play for one turn mean that the board never came to rest.</summary>
    private const int LongestTurn = 2 * 60 * 60;

    private readonly BoardRun _run;
    private readonly ListenersHolder _listeners;
    private int _turnTicks;
    private int _turns;

    public LevelBot(LevelConfig level, LevelRunParams runParams)
    {
        _run = new BoardRun(level, runParams);
        _run.Start();
        _listeners = new ListenersHolder(Contexts.listeners);
        _listeners.Subscribe<IMovesListener>(this);
        _listeners.Subscribe<IGameCompleteListener>(this);
        Contexts.state.isGameplayStarted = true;
    }

    public Contexts Contexts => _run.Contexts;

    public bool IsOver { get; private set; }

    public bool IsWon { get; private set; }

    public int MovesMade { get; private set; }

    public long Ticks => Contexts.state.tick.Current;

    /// <summary>Whether the board is at rest and a move was found.</summary>
    public bool IsReady => Contexts.state.moveAvailability.State == MoveCheckState.Found && Contexts.IsBoardCalmed();

    /// <summary>The same for the same game, on every machine.</summary>
    public ulong Hash
    {
        get
        {
            ulong hash = 14695981039346656037;
            foreach (char sign in $"{BoardPrinter.Print(Contexts)}{MovesMade} {Ticks} {IsWon}")
                hash = (hash ^ sign) * 1099511628211;
            return hash;
        }
    }

    public LevelBot Play()
    {
        while (!IsOver)
            Tick();
        return this;
    }

    /// <summary>Lets one tick pass, and makes a move first if the board waits for one.</summary>
    public void Tick()
    {
        if (IsReady)
        {
            if (Contexts.input.IsBlocked())
                throw new InvalidOperationException($"The board is at rest, but does not listen: {string.Join(", ", Contexts.input.blocked.Blockers)}");
            Move();
            _turnTicks = 0;
            if (++_turns > 2 * MovesMade + 10)
                throw new InvalidOperationException($"The moves come to nothing:{Environment.NewLine}{BoardPrinter.Print(Contexts)}");
        }
        _run.Tick();
        if (Contexts.state.moveAvailability.State == MoveCheckState.DeadEnd)
            IsOver = true;
        if (++_turnTicks > LongestTurn)
            throw new InvalidOperationException($"The turn never ends:{Environment.NewLine}{BoardPrinter.Print(Contexts)}");
    }

    /// <summary>Lets a tick pass without doing anything.</summary>
    public void Wait() => _run.Tick();

    public void Dispose()
    {
        _listeners.Dispose();
        _run.Dispose();
    }

    void IMovesListener.OnMovesChanged(int amount)
    {
    }

    void IMovesListener.OnMoveMade()
    {
        if (!Contexts.state.hasBonusTime)
            MovesMade++;
    }

    void IMovesListener.OnNoMovesLeft() => IsOver = true;

    void IGameCompleteListener.OnGameComplete(bool isWin) => (IsOver, IsWon) = (true, isWin);

    private void Move()
    {
        if (MoveAdviser.Find(Contexts) is not var (from, to))
            return;
        if (from != to)
        {
            Contexts.input.CreateDrag(from, (Direction4)(to - from));
            return;
        }
        // A tap takes hold of a booster, the second one sets it off.
        Contexts.input.CreateClick(from);
        _run.Tick();
        Contexts.input.CreateClick(from);
    }
}
