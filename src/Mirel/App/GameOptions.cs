namespace Mirel.App;

/// <summary>All that can be said to the game on its command line. Whoever reads another option adds it here.</summary>
public static class GameOptions
{
    private static readonly Option[] All =
    [
        new("--data", "DIR", "keeps saves and settings in this folder"),
        new("--verbose", null, "tells on the console what happens"),
        new("--debug", null, "shows what developers use: panels over the board and over places"),
        new("--level", "N", "plays levels from this number on in place of the game; 0 is the player's next one"),
        new("--seed", "N", "gives these levels boards that are always the same"),
        new("--editor", "[LEVEL]", "draws a level in place of the game"),
        new("--tell-moves", null, "writes good moves to the log, for programs that play"),
        new("--content-server", "URL", "takes content that arrives later from there"),
        new("--analytics-server", "HOST", "reports there how the game is used"),
        new("--analytics-mirror", "HOST", "reports the most important there, too"),
        new("--cloud-server", "URL", "keeps copies of saves there, for all devices of a player"),
        new("--partner-server", "URL", "finds friends, achievements, the help desk and variants of the game there"),
        new("--account", "NAME", "says who the player is for that server"),
        new(AndroidLocalNotification.OpeningOption, "ADDRESS", "tells the reports which link has opened the game"),
        new("--help", null, "shows this"),
    ];

    /// <summary>Answers <c>--help</c>, and refuses what the game doesn't know.</summary>
    /// <returns>Null when the game can start, else the code with which the program ends.</returns>
    public static int? Check(string[] words)
    {
        for (int i = 0; i < words.Length; i++)
        {
            string word = words[i];
            if (word is "--help" or "-h")
            {
                Console.WriteLine($"Mirel, with these options:\n{string.Join('\n', All)}");
                return 0;
            }
            if (Array.Find(All, known => known.Name == word) is not { } option)
                return Refuse($"There is no option {word}.");
            if (option.Value is null)
                continue;
            if (words.ElementAtOrDefault(i + 1) is not { } value || value.StartsWith("--", StringComparison.Ordinal))
            {
                if (option.IsValueNeeded)
                    return Refuse($"{word} needs a value: {word} {option.Value}.");
                continue;
            }
            if (option.Value == "N" && !int.TryParse(value, out _))
                return Refuse($"{word} needs a number in place of {value}.");
            i++;
        }
        return null;
    }

    private static int Refuse(string problem)
    {
        Console.Error.WriteLine($"{problem} --help shows all options.");
        return 2;
    }

    /// <param name="Value">In brackets when it may be left out.</param>
    private sealed record Option(string Name, string? Value, string Does)
    {
        public bool IsValueNeeded => Value is not (null or ['[', ..]);

        public override string ToString() => $"  {Name + (Value is null ? "" : " " + Value),-26} {Does}";
    }
}
