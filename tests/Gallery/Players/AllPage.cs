/*
 * Starts this program again as a process of its own for each page, three at a time, and counts
 * those that fail or don't end. All write below one temporary folder, which is deleted after the
 * last has ended. The exit code is 1 if a page failed.
 */
using System.Diagnostics;

namespace Gallery;

/// <summary>Opens every page that has a window once, without showing it, and tells which ones report a fault: `all`.</summary>
internal static class AllPage
{
    /// <summary>
    /// In milliseconds, for each page: two minutes.
    /// </summary>
    private const int Patience = 120_000;

    /// <summary>Go through all windows, for minutes.</summary>
    private static readonly string[] Long = ["album", "impatient"];

    public static void Show(string[] names)
    {
        string folder = Directory.CreateTempSubdirectory("gallery-").FullName;
        // Pages named by the caller are taken as they are, even the long ones.
        string[] pages = names.Length > 0 ? names : [.. PageList.Find<Action<Engine.Game>>("Fill").Keys.Except(Long).Order()];
        int faulty = pages.AsParallel().WithDegreeOfParallelism(3).Count(page => !Open(page, folder));
        Directory.Delete(folder, recursive: true);
        Console.WriteLine($"{pages.Length - faulty} of {pages.Length} pages are sound.");
        Environment.ExitCode = faulty > 0 ? 1 : 0;
    }

    private static bool Open(string page, string folder)
    {
        var start = new ProcessStartInfo(
            Environment.ProcessPath!, [page, "--shot", Path.Combine(folder, page + ".png"), "--frames", "30", "--data", Path.Combine(folder, page)])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        // Lets SDL run without a screen or a sound device.
        start.Environment["SDL_VIDEO_DRIVER"] = "offscreen";
        start.Environment["SDL_AUDIO_DRIVER"] = "dummy";
        using var process = Process.Start(start)!;
        // Both streams are read while the page runs, since a full pipe would block it until the
        // time is up.
        var words = process.StandardOutput.ReadToEndAsync();
        var faults = process.StandardError.ReadToEndAsync();
        bool hasEnded = process.WaitForExit(Patience);
        if (!hasEnded)
            process.Kill();
        string told = words.Result + faults.Result;
        if (hasEnded && process.ExitCode == 0)
            return true;
        Console.WriteLine($"{page}: {(hasEnded ? $"ended with {process.ExitCode}" : "did not end")}\n{told}");
        return false;
    }
}
