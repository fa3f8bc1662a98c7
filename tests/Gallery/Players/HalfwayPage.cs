using System.Diagnostics;
using System.Globalization;

namespace Gallery;

/// <summary>
/// Begins whatever can be begun in a place and leaves it halfway, without a window: `halfway greenhouse --seed 3`, or with `--minutes 60` one
/// run after the other, without a name through all places. Prints a line for each thing that stays or looks otherwise the second time, and
/// ends with 1 then. With `--only cauldron` it begins only what is called so, `--tell` prints each touch, and `--shot FILE.png` takes a
/// picture of the last fault.
/// </summary>
internal static class HalfwayPage
{
    private const string Run = "--run";

    public static void Show(string[] arguments)
    {
        string? place = arguments is [var first, ..] && !first.StartsWith('-') ? first : null;
        int seed = CommandLine.Number("--seed", otherwise: 1);
        if (place is not null && !HalfwayPlayer.Places.Contains(place))
        {
            Console.Error.WriteLine($"There is no {place}. There are {string.Join(", ", HalfwayPlayer.Places)}.");
            Environment.ExitCode = 1;
        }
        else if (arguments.Contains(Run))
        {
            PlayOnce(place!, seed);
        }
        else
        {
            PlayAgainAndAgain(place, seed, arguments);
        }
    }

    /// <summary>Each time as a new player in a new process, so that a run is the same when it is repeated.</summary>
    private static void PlayAgainAndAgain(string? place, int seed, string[] arguments)
    {
        double minutes = double.Parse(PlayPage.Option("--minutes") ?? "0", CultureInfo.InvariantCulture);
        long start = Stopwatch.GetTimestamp();
        int runs = 0, faulty = 0;
        do
        {
            string folder = Directory.CreateTempSubdirectory("mirel-halfway-").FullName;
            string here = place ?? HalfwayPlayer.Places[seed % HalfwayPlayer.Places.Count];
            // Of two equal options the first one counts.
            using var run = Process.Start(Environment.ProcessPath!, ["halfway", here, Run, "--seed", $"{seed}", "--data", folder, .. arguments]);
            run.WaitForExit();
            Directory.Delete(folder, recursive: true);
            (runs, seed, faulty) = (runs + 1, seed + 1, faulty + (run.ExitCode == 0 ? 0 : 1));
        }
        while (Stopwatch.GetElapsedTime(start).TotalMinutes < minutes);
        Console.WriteLine(faulty == 0 ? $"All went well in {runs} runs." : $"{faulty} of {runs} runs went wrong.");
        Environment.ExitCode = faulty == 0 ? 0 : 1;
    }

    private static void PlayOnce(string place, int seed)
    {
        string? picture = PlayPage.Option("--shot");
        string only = PlayPage.Option("--only") ?? "";
        using var player = new HalfwayPlayer(place, seed, hasWindow: picture is not null) { Only = only };
        player.FoundFault += fault =>
        {
            string options = only.Length > 0 ? $" --only \"{only}\"" : "";
            Console.WriteLine($"{fault} Again: dotnet run --project tests/Gallery -- halfway {place} --seed {seed}{options}");
            Environment.ExitCode = 1;
            if (picture is null)
                return;
            Game.Current.Step(0);
            Game.Current.Drawing.SavePicture(picture);
        };
        if (CommandLine.Has("--tell"))
            player.Acted += Console.WriteLine;
        player.Play();
        Console.WriteLine($"{player.Deeds} deeds with seed {seed}.");
    }
}
