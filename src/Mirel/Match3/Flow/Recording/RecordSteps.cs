using System.Globalization;
using System.Text.RegularExpressions;
using Match3.ECS.Components.Reactions;

namespace Match3.ECS;

/// <summary>An action of the player, as a record tells it.</summary>
/// <param name="Complete">Makes the step what it is.</param>
internal readonly record struct RecordStep(long Tick, IntVector2 Cell, Action<RecordingEntity> Complete)
{
    public RecordingEntity Create(RecordingContext recording)
    {
        var step = recording.CreateRecordEntity(Tick, Cell);
        Complete(step);
        return step;
    }
}

/// <summary>Reads the steps of a record from their short texts.</summary>
internal static partial class RecordSteps
{
    /// <exception cref="InvalidDataException">The record is damaged.</exception>
    public static List<RecordStep> Read(GameRecordData record) =>
    [
        .. Read(record.Swaps, SwapPattern(), static (match, tick, cell) =>
        {
            var to = new IntVector2(Number(match, 4), Number(match, 5));
            return new(tick, cell, step => step.AddRecordSwap(to));
        }),
        .. Read(record.Deselects, CellPattern(), static (_, tick, cell) => new(tick, cell, static step => step.isRecordDeselect = true)),
        .. Read(record.Wands, CellPattern(), static (_, tick, cell) => new(tick, cell, static step => step.isRecordWand = true)),
        .. ReadDevTools(record.DevTools),
        .. ReadBoosters(record.Boosters),
        .. ReadMoves(record.Moves),
    ];

    private static IEnumerable<RecordStep> Read(List<string>? steps, Regex pattern, Func<Match, long, IntVector2, RecordStep> make) => (steps ?? []).Select(text =>
    {
        var match = pattern.Match(text);
        if (!match.Success || !long.TryParse(match.Groups[1].ValueSpan, CultureInfo.InvariantCulture, out long tick))
            throw new InvalidDataException($"The step '{text}' of the recorded game can't be read.");
        return make(match, tick, new(Number(match, 2), Number(match, 3)));
    });

    /// <summary>Tools that this build doesn't know are left out.</summary>
    private static IEnumerable<RecordStep> ReadDevTools(List<string>? steps)
    {
        foreach (string text in steps ?? [])
        {
            var match = DevToolPattern().Match(text);
            if (match.Success
                && Enum.TryParse<DevBoardAction>(match.Groups[2].ValueSpan, out var action)
                && long.TryParse(match.Groups[1].ValueSpan, out long tick)
                && int.TryParse(match.Groups[3].ValueSpan, out int x) && int.TryParse(match.Groups[4].ValueSpan, out int y))
                yield return new(tick, new(x, y), step => step.AddRecordDevTool(action));
        }
    }

    private static IEnumerable<RecordStep> ReadBoosters(List<string>? steps) => (steps ?? []).Select(static text =>
    {
        var match = BoosterPattern().Match(text);
        if (!match.Success || !Enum.TryParse<BoosterType>(match.Groups[2].ValueSpan, out var type) || !long.TryParse(match.Groups[1].ValueSpan, out long tick))
            throw new InvalidDataException($"The step '{text}' of the recorded game can't be read.");
        bool allowsSpawnPoints = match.Groups[3].Length > 0;
        return new RecordStep(tick, default, step => step.AddRecordBooster(type, allowsSpawnPoints));
    });

    private static IEnumerable<RecordStep> ReadMoves(List<string>? steps) => (steps ?? []).Select(static text =>
    {
        var match = MovesPattern().Match(text);
        if (!match.Success || !long.TryParse(match.Groups[1].ValueSpan, out long tick))
            throw new InvalidDataException($"The step '{text}' of the recorded game can't be read.");
        int count = Number(match, 2);
        return new RecordStep(tick, default, step => step.AddRecordMoves(count));
    });

    private static int Number(Match match, int group) => int.TryParse(match.Groups[group].ValueSpan, CultureInfo.InvariantCulture, out int number)
        ? number
        : throw new InvalidDataException($"The step '{match.Value}' of the recorded game can't be read.");

    [GeneratedRegex(@"(\d*):(\d*),(\d*)\-(\d*),(\d*)")]
    private static partial Regex SwapPattern();

    [GeneratedRegex(@"(\d*):(\d*),(\d*)")]
    private static partial Regex CellPattern();

    [GeneratedRegex(@"(\d*):(\w*):(\d*),(\d*)")]
    private static partial Regex DevToolPattern();

    [GeneratedRegex(@"(\d+):(\w+)(\+?)")]
    private static partial Regex BoosterPattern();

    [GeneratedRegex(@"(\d+):(\d+)")]
    private static partial Regex MovesPattern();
}
