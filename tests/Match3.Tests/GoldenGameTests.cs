namespace Match3.Tests;

public class GoldenGameTests
{
    public static TheoryData<string> Games => [.. GoldenGame.Files.Select(static file => Path.GetFileName(file))];

    [Theory]
    [MemberData(nameof(Games))]
    public void The_rules_play_the_game_as_before(string name)
    {
        string text = File.ReadAllText(GoldenGame.Files.Single(file => Path.GetFileName(file) == name)).ReplaceLineEndings("\n");
        string played = GoldenGame.Replay(text);
        if (played != text)
            Assert.Fail($"{name} is played in another way now:\n\n{FirstDifference(text, played)}\n\nIf that is intended: dotnet run --project tests/Gallery -- games");
    }

    /// <summary>Moves of the same tick come one after another in a replay, so games with such haste are left out.</summary>
    [Theory]
    [MemberData(nameof(Games))]
    public void The_record_of_a_game_plays_it_again(string name)
    {
        string text = File.ReadAllText(GoldenGame.Files.Single(file => Path.GetFileName(file) == name)).ReplaceLineEndings("\n");
        string played = GoldenGame.Replay(text, null, out var record);
        var steps = record.Swaps.Concat(record.Deselects).Concat(record.Wands).Select(static step => step.Split(':')[0]).ToList();
        Assert.SkipWhen(steps.Distinct().Count() < steps.Count, "Several moves in one tick");

        string again = GoldenGame.Replay(text, record, out var newRecord);

        if (again != played)
            Assert.Fail($"{name} is played in another way by its record:\n\n{FirstDifference(played, again)}");
        Assert.Equal(record.WriteForReport(), newRecord.WriteForReport());
    }

    private static string FirstDifference(string text, string played)
    {
        var turns = text.Split("\n\n").Zip(played.Split("\n\n"));
        var (before, now) = turns.FirstOrDefault(static turn => turn.First != turn.Second);
        return $"before\n{before}\n\nnow\n{now}";
    }
}
