/*
 * Parses the text lists of a game record into steps, from which recording entities are made later.
 * Each text is matched against the pattern of its list, its groups become numbers, and whatever
 * the kind of step needs is captured in a delegate. Create then makes the entity with tick and
 * cell and lets that delegate finish it. Building the list runs all the parsing, so a damaged text
 * throws before the caller has created an entity. The steps come out list by list, not sorted by
 * tick.
 */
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
        .. Read(record.Swaps, SwapPattern(), static text =>
        {
            // Groups 2 and 3 are the start, 4 and 5 the target: "130:2,3-2,4" is a swap at tick
            // 130 from (2,3) to (2,4).
            var to = Cell(text, 4);
            return new(Tick(text), Cell(text, 2), step => step.AddRecordSwap(to));
        }),
        .. Read(record.Deselects, CellPattern(), static text => new(Tick(text), Cell(text, 2), static step => step.isRecordDeselect = true)),
        .. Read(record.Wands, CellPattern(), static text => new(Tick(text), Cell(text, 2), static step => step.isRecordWand = true)),
        .. ReadDevTools(record.DevTools),
        .. Read(record.Boosters, BoosterPattern(), static text =>
        {
            var type = Enum.TryParse<BoosterType>(text.Groups[2].ValueSpan, out var known) ? known : throw Unreadable(text.Value);
            // Group 3 holds the optional plus sign, so its length is 1 or 0.
            bool allowsSpawnPoints = text.Groups[3].Length > 0;
            // The text names no cell; the default one is passed because Create gives every step a
            // position.
            return new(Tick(text), default, step => step.AddRecordBooster(type, allowsSpawnPoints));
        }),
        .. Read(record.Moves, MovesPattern(), static text =>
        {
            int count = Number<int>(text, 2);
            return new(Tick(text), default, step => step.AddRecordMoves(count));
        }),
    ];

    /// <summary>
    /// A missing list counts as empty.
    /// </summary>
    private static IEnumerable<RecordStep> Read(List<string>? steps, Regex pattern, Func<Match, RecordStep> read) =>
        (steps ?? []).Select(step => pattern.Match(step) is { Success: true } match ? read(match) : throw Unreadable(step));

    /// <summary>Tools that this build doesn't know are left out.</summary>
    private static IEnumerable<RecordStep> ReadDevTools(List<string>? steps)
    {
        foreach (string text in steps ?? [])
        {
            var match = DevToolPattern().Match(text);
            // A text that fails the pattern or one of the parses is skipped, where the other lists
            // throw.
            if (match.Success
                && Enum.TryParse<DevBoardAction>(match.Groups[2].ValueSpan, out var action)
                && long.TryParse(match.Groups[1].ValueSpan, out long tick)
                && int.TryParse(match.Groups[3].ValueSpan, out int x) && int.TryParse(match.Groups[4].ValueSpan, out int y))
                yield return new(tick, new(x, y), step => step.AddRecordDevTool(action));
        }
    }

    private static long Tick(Match step) => Number<long>(step, 1);

    private static IntVector2 Cell(Match step, int group) => new(Number<int>(step, group), Number<int>(step, group + 1));

    /// <summary>
    /// Patterns with \d* accept empty groups, so ":2,3" matches and is refused only here, as is a
    /// number too large for T.
    /// </summary>
    private static T Number<T>(Match step, int group) where T : ISpanParsable<T> =>
        T.TryParse(step.Groups[group].ValueSpan, CultureInfo.InvariantCulture, out var number) ? number : throw Unreadable(step.Value);

    private static InvalidDataException Unreadable(string step) => new($"The step '{step}' of the recorded game can't be read.");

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
