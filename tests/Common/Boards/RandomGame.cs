using Match3;
using Match3.ECS;
using Match3.ECS.Extensions;
using Match3.Infrastructure;
using Match3.Infrastructure.Logic;

namespace Common;

/// <summary>A player without patience who drags and taps ten times a second, wherever it happens to be, and buys what there is.</summary>
public sealed class RandomGame : IDisposable
{
    private const int TicksBetweenInputs = 6;
    private const int Inputs = 300;

    /// <summary>No turn takes as long as a minute.</summary>
    private const int LongestTurn = 60 * 60;

    private readonly Random _player;
    private readonly BoardRun _run;
    private readonly List<string> _errors = [];

    private RandomGame(LevelConfig level, int seed)
    {
        _player = new Random(seed);
        EngineLog.Written += Hear;
        var boosters = new StartBoosters(null) { Frogs = seed % 3 == 0, BombRocket = seed % 4 == 0, Rainbow = seed % 5 == 0 };
        _run = new BoardRun(level, new LevelRunParams { RandomSeed = seed, StartBoosters = boosters });
        _run.Start();
        _run.Contexts.state.isGameplayStarted = true;
    }

    private Contexts Contexts => _run.Contexts;

    private bool IsOver => Contexts.state.isGameComplete || Contexts.input.IsBlockedBy(InputBlocker.NoMovesLeft)
        || Contexts.state.moveAvailability.State == MoveCheckState.DeadEnd;

    /// <summary>What went wrong, or null.</summary>
    public static string? Play(LevelConfig level, int seed)
    {
        using var game = new RandomGame(level, seed);
        return game.Play();
    }

    public void Dispose()
    {
        EngineLog.Written -= Hear;
        _run.Dispose();
    }

    private string? Play()
    {
        for (int i = 0; i < Inputs && (!IsOver || BuysMoves()) && _errors.Count == 0; i++)
        {
            Act();
            Tick(TicksBetweenInputs);
        }
        for (int waited = 0; !IsAtRest(); waited++)
        {
            if (waited > LongestTurn)
                return $"The board never comes to rest: {string.Join(", ", Busy())}\n{BoardPrinter.PrintLayers(Contexts)}";
            Tick(1);
        }
        if (_errors.Count > 0)
            return _errors[0];
        if (!IsOver && Contexts.input.IsBlocked() && !Contexts.state.isTargetsReached)
            return $"The board is at rest, but does not listen: {Contexts.input.blocked}";
        return Contexts.items.GetEntities().FirstOrDefault(static item => item.hasSwapping || item is { isFallBlocked: true, isCovered: false, hasBooster: false }) is { } held
            ? $"{held} is held for ever"
            : Contexts.state.hasBonusTime ? null : FindLeftovers().FirstOrDefault();
    }

    /// <summary>What should have ended with the turn: an item is held only by what lies over it now.</summary>
    private IEnumerable<string> FindLeftovers()
    {
        var covers = Contexts.frontItems.GetEntities().Where(static cover => !cover.isDestroyed)
            .SelectMany(static cover => cover.CoveredPositions().Select(cell => (cell, cover))).ToLookup(static pair => pair.cell, static pair => pair.cover);
        foreach (var cell in Contexts.items.GetEntities().GroupBy(static item => item.position.Value).Where(static cell => cell.Count() > 1))
            yield return $"Several items stand in one cell: {string.Join(" and ", cell)}";
        foreach (var item in Contexts.items.GetEntities())
        {
            var above = covers[item.position.Value].ToList();
            bool isHidden = above.Exists(static cover => cover.isMrSludger || cover.isAmethyst || cover.Kind is { CoversItem: true });
            bool isChained = above.Exists(static cover => cover.isChain);
            if (item.isLocked != (isHidden || item.hasStoned) || (item.isCovered != isHidden && !isChained)
                || item.isSwapBlocked != (isChained || item.hasIced || item.hasBarrel))
                yield return $"{item} is free or held for no reason: {string.Join(", ", above)}";
            if (item.isExploded || item.isMatched || item.isFalling)
                yield return $"{item} still waits for something";
        }
        foreach (var cell in Contexts.cellStates.GetEntities())
        {
            if (cell.isOccupied && !covers[cell.position.Value].Any())
                yield return $"{cell} is closed for no reason";
        }
    }

    private bool BuysMoves()
    {
        if (!Contexts.input.IsBlockedBy(InputBlocker.NoMovesLeft) || _player.Next(3) == 0)
            return false;
        Contexts.AddMoves(5, Contexts.state.tick.Current + 1);
        Contexts.state.PrepareInGameBooster((BoosterType)_player.Next(1, 6), allowBoosterSpawnPoints: true);
        return true;
    }

    private void Act()
    {
        var cell = new IntVector2(_player.Next(Contexts.board.board.Width), _player.Next(Contexts.board.board.Height));
        int deed = _player.Next(20);
        if (deed < 14)
        {
            Contexts.input.CreateDrag(cell, (Direction4)IntVector2.SideDirections[_player.Next(4)]);
        }
        else if (deed < 19)
        {
            // Boosters are what impatient players tap.
            var boosters = Contexts.items.GetEntities(ItemsMatcher.Booster);
            cell = boosters.Length > 0 ? boosters[_player.Next(boosters.Length)].position.Value : cell;
            Contexts.input.CreateClick(cell);
            if (_player.Next(2) == 0)
                Tick(1);
            Contexts.input.CreateClick(cell);
        }
        else
        {
            Contexts.state.isWandSelected = !Contexts.state.isWandSelected;
        }
    }

    private void Tick(int count)
    {
        for (int i = 0; i < count; i++)
            _run.Tick();
    }

    private bool IsAtRest() => Contexts.IsBoardCalmed() && !Contexts.state.hasCalmObservers && (IsOver || !Contexts.state.hasBonusTime);

    private IEnumerable<object> Busy() =>
    [
        .. Contexts.items.GetEntities().Where(static item => item.hasMoving || item.hasDestroying || item.isSpawned || item.isDestroyed),
        .. Contexts.reactions.GetEntities(),
        .. Contexts.cellStates.GetEntities(),
    ];

    private void Hear(LogEntry entry)
    {
        if (entry.Kind != LogKind.Info)
            _errors.Add(entry.Text);
    }
}
