/*
 * Show builds a queue with one nested queue and two single steps, attaches handlers to it, some of
 * which throw, and steps the game by hand until the queue is complete. The steps run as routines
 * on game time, so nothing moves on unless the loop calls game.Step. Counters filled by the
 * handlers then tell whether all of them were reached and whether the bar ever fell back. The
 * services must be started before the queue runs, because the log file that is printed at the end
 * lies in the folder given to them.
 */
using Kernova.Commands;
using Kernova.Logger;
using Kernova.Services;
using Kernova.Signals;
using Microsoft.Extensions.DependencyInjection;

namespace Gallery;

/// <summary>Runs a tree of commands of every kind, prints how the loading bar moves, and then the log file.</summary>
internal static class CommandsPage
{
    public static void Show(string[] args)
    {
        using var game = new Game();
        using var services = StartServices(Directory.CreateTempSubdirectory("mirel-logs-").FullName);

        int calls = 0, children = 0;
        var root = new ProgressQueueCommand("Root Queue");
        // The weights of the three children, 50, 30 and 20, add up to 100.
        root.AddProgress(new QueueCommand("Nested", QueueCommand.CommandFailBehaviour.Continue)
        {
            new Step("reads settings", 0.1f),
            new BoxCommand(new Step("loads pictures", 0.4f), new Step("loads sounds", 0.2f)),
            new Step("waits for an answer that never comes", 100) { TimeOut = 300 },
        }, new ProgressSettings(50, isFake: false));
        root.AddProgress(new Step("thinks without telling how far it is", 1), new ProgressSettings(30, isFake: true, fakeTime: 50, fakeStep: 2));
        root.AddProgress(new Step("breaks", 0), new ProgressSettings(20, isFake: false));
        // The throwing handlers are added ahead of the counting ones, so the counts show whether
        // an exception keeps later handlers from being called.
        root.AddCommandCompleteHandler(_ => throw new InvalidOperationException("this handler always throws"));
        root.AddCommandCompleteHandler(_ => children++);
        root.AddCompleteHandler(_ => throw new InvalidOperationException("so does this one"));
        root.AddCompleteHandler(_ => calls++);

        float last = 0;
        bool wentBack = false;
        root.AddProgressHandler(evt =>
        {
            // Compares before last is overwritten, and |= keeps a single step back on record to
            // the end.
            wentBack |= evt.Progress < last;
            // Prints when the whole percent changes: from 41.2 to 41.9 nothing, at 42.0 a bar of
            // 21 signs in a field of 50.
            if ((int)evt.Progress != (int)last)
                Console.WriteLine($"{new string('#', (int)evt.Progress / 2),-50} {evt.Progress:F0} %");
            last = evt.Progress;
        });

        root.Execute();
        while (!root.Complete)
        {
            game.Step();
            Thread.Sleep(16);
        }
        game.Step();

        Console.WriteLine(
            $"The queue is complete; {children} of 3 children, {calls} of 1 completion counted; the bar went back: {(wentBack ? "yes" : "no")}.");
        Console.WriteLine($"\n{Log.GetLogFile}, without the stack traces:");
        // Entries begin with a bracket; the lines of a stack trace do not and drop out.
        foreach (string line in File.ReadLines(Log.GetLogFile!).Where(line => line.StartsWith('[')))
            Console.WriteLine(line);
    }

    private static ServiceProvider StartServices(string folder)
    {
        var services = new ServiceCollection();
        services.AddSingleton(new LoggerSettings { FileTimeFormat = "yyyyMMdd_HHmmss", LogFileMask = "mirel_{0}.log", LogDirPath = folder, MaxFileLogs = 6 });
        KernovaBindInstaller.InstallBindings(services);
        var provider = services.BuildServiceProvider();
        provider.StartServices();
        return provider;
    }

    /// <summary>Lasts some seconds of game time; without any it breaks.</summary>
    private sealed class Step(string name, float seconds) : AbstractProgressCommand
    {
        protected override void ExecInternal()
        {
            // Throws before any routine is started, which also keeps Work from dividing by zero.
            if (seconds == 0)
                throw new IOException("there is no disk");
            Game.Current.Routines.Start(Work());
        }

        protected override string GetLogName() => $"{base.GetLogName()} ({name})";

        private IEnumerator<Wait> Work()
        {
            double start = Time.Now;
            // Checks Complete too, so that a step which was ended from elsewhere, such as by its
            // time-out, stops waiting.
            while (!Complete && Time.Now < start + seconds)
            {
                // A step of 0.4 s reports 25 after 0.1 s. The loop ends before 100 is reported;
                // NotifySuccess marks the end.
                OnProgress(new ProgressEvent((float)((Time.Now - start) / seconds * 100)));
                yield return Wait.NextFrame;
            }
            NotifySuccess();
        }
    }
}
