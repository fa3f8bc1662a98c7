using Match3;
using Match3.ECS;
using Match3.ECS.Extensions;
using Match3.Infrastructure;
using Match3.Infrastructure.Logic;

namespace Common;

/// <summary>A recorded game, played again without a window until nothing more happens.</summary>
/// <param name="Record">The new one, made meanwhile.</param>
public sealed record ReplayedGame(GameRecordData Record, string Board, long Ticks)
{
    /// <summary>Ten minutes of play.</summary>
    private const int Longest = 10 * 60 * 60;

    /// <summary>A level that a bot plays to its end.</summary>
    public static ReplayedGame PlayByBot(LevelConfig level, string name, int seed)
    {
        using var bot = new LevelBot(level, new LevelRunParams { RandomSeed = seed });
        bot.Play();
        return See(name);
    }

    /// <param name="ticks">0 to go on until the game is over or the board waits for more.</param>
    public static ReplayedGame Play(LevelConfig level, GameRecordData record, long ticks = 0)
    {
        using var run = new BoardRun(level, new LevelRunParams { GameRecord = record });
        run.Start(withDevelopSystems: record.DevTools is { Count: > 0 });
        var (state, recording) = (run.Contexts.state, run.Contexts.recording);
        long lastStep = recording.GetEntities(RecordingMatcher.RecordReplay).Select(static step => step.recordTick.Value).DefaultIfEmpty().Max();
        while (ticks > 0 ? state.tick.Current < ticks : !IsOver())
            run.Tick();
        return See(record.LevelName);

        bool IsOver() => state.isGameComplete || state.tick.Current > Longest
            || (state.tick.Current > lastStep && run.Contexts.IsBoardCalmed() && !state.hasBonusTime && state.moveAvailability.State is (MoveCheckState.Found or MoveCheckState.Disabled));
    }

    private static ReplayedGame See(string name)
    {
        var record = GameRecordHandler.GetCurrentData();
        record.LevelName = name;
        return new(record, BoardPrinter.PrintLayers(Contexts.sharedInstance), Contexts.sharedInstance.state.tick.Current);
    }
}
