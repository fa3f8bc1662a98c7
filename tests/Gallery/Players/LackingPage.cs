using System.Diagnostics;

namespace Gallery;

/// <summary>
/// Wishes for all that costs crystals, without having any, and gets them in every way there is: `lacking`, or some of it with
/// `--wish lives --way bank`. Prints a line for each way that doesn't lead back to the wish and to its end, and ends with 1 then.
/// </summary>
internal static class LackingPage
{
    private const string Run = "--run";

    public static void Show(string[] arguments)
    {
        string wishes = PlayPage.Option("--wish") ?? "", ways = PlayPage.Option("--way") ?? "";
        if (arguments.Contains(Run))
        {
            using var player = new LackingPlayer();
            if (player.Play(wishes, ways) is not { } fault)
                return;
            Console.WriteLine($"{wishes}, {ways}: {fault}\n  After {player.Trail}");
            Environment.ExitCode = 1;
            return;
        }
        (string Wish, string Way)[] all =
        [
            .. from way in LackingPlayer.WayNames
               where way.Contains(ways)
               from wish in LackingPlayer.WishNames
               where wish.Contains(wishes)
               select (wish, way),
        ];
        int faulty = all.AsParallel().WithDegreeOfParallelism(Environment.ProcessorCount / 2).Count(static pair => !Play(pair.Wish, pair.Way));
        Console.WriteLine(faulty == 0 ? $"All went well {all.Length} times." : $"{faulty} of {all.Length} ways went wrong.");
        Environment.ExitCode = faulty == 0 ? 0 : 1;
    }

    /// <summary>Each as a new player in a new process.</summary>
    private static bool Play(string wish, string way)
    {
        string folder = Directory.CreateTempSubdirectory("mirel-lacking-").FullName;
        using var run = Process.Start(Environment.ProcessPath!, ["lacking", Run, "--wish", wish, "--way", way, "--data", folder]);
        run.WaitForExit();
        Directory.Delete(folder, recursive: true);
        return run.ExitCode == 0;
    }
}
