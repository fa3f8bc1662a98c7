namespace Match3.Tests;

public class GoldenGameTests
{
    public static TheoryData<string> Games => [.. GoldenGame.Files.Select(static file => Path.GetFileName(file))];

    [Theory]
    [MemberData(nameof(Games))]
    public void TheRulesPlayTheGameAsBefore(string name)
    {
        string text = File.ReadAllText(GoldenGame.Files.Single(file => Path.GetFileName(file) == name)).ReplaceLineEndings("\n");
        string played = GoldenGame.Replay(text);
        if (played != text)
            Assert.Fail($"{name} is played in another way now:\n\n{FirstDifference(text, played)}\n\nIf that is intended: dotnet run --project tests/Gallery -- games");
    }

    private static string FirstDifference(string text, string played)
    {
        var turns = text.Split("\n\n").Zip(played.Split("\n\n"));
        var (before, now) = turns.FirstOrDefault(static turn => turn.First != turn.Second);
        return $"before\n{before}\n\nnow\n{now}";
    }
}
