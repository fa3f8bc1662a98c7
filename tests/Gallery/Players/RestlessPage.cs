using System.Diagnostics;
using System.Globalization;

namespace Gallery;

/// <summary>
/// Plays the whole game at random, as fast as it goes, without a window: `restless --minutes 60 --seed 3`. Each run goes on with the
/// save of the last one, and sometimes the plug is pulled; with `--stay` it is a single run that tells its memory. Ends with 1 when the game
/// has reported a fault, when nothing led on any more, or when it kept growing.
/// </summary>
internal static class RestlessPage
{
    private const string Run = "--run";
    private const string Stay = "--stay";

    public static void Show(string[] arguments)
    {
        double minutes = Read("--minutes", 1);
        int seed = (int)Read("--seed", 1);
        if (arguments.Contains(Run))
        {
            PlayOnce(seed, TimeSpan.FromMinutes(minutes), arguments.Contains(Stay));
            return;
        }
        string folder = Directory.CreateTempSubdirectory("mirel-restless").FullName;
        long start = Stopwatch.GetTimestamp();
        int runs = 0;
        while (Environment.ExitCode == 0 && minutes - Stopwatch.GetElapsedTime(start).TotalMinutes is > 0 and var left)
        {
            string[] options = ["restless", Run, "--seed", $"{seed * 1000 + runs++}", "--minutes", left.ToString(CultureInfo.InvariantCulture), "--data", folder];
            using var run = Process.Start(Environment.ProcessPath!, arguments.Contains(Stay) ? [.. options, Stay] : options);
            run.WaitForExit();
            if (run.ExitCode == 1)
                Environment.ExitCode = 1;
        }
        Directory.Delete(folder, recursive: true);
        Console.WriteLine(Environment.ExitCode == 0 ? $"All went well in {runs} runs." : $"Run {runs} went wrong.");

        double Read(string name, double usual) =>
            Array.IndexOf(arguments, name) is var at and >= 0 ? double.Parse(arguments[at + 1], CultureInfo.InvariantCulture) : usual;
    }

    private static void PlayOnce(int seed, TimeSpan time, bool stays)
    {
        long start = Stopwatch.GetTimestamp();
        var player = new RestlessPlayer(new Random(seed)) { Stays = stays };
        string? fault = player.Play(() => Stopwatch.GetElapsedTime(start) >= time);
        Console.WriteLine($"{player.Deeds} deeds with seed {seed}. {fault}");
        if (fault is null && !stays && seed % 2 == 0)
            Process.GetCurrentProcess().Kill();
        player.Dispose();
        Environment.ExitCode = fault is null ? 0 : 1;
    }
}
