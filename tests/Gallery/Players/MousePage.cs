using System.Diagnostics;
using Events;
using Match3.Infrastructure;
using Mirel.App;
using Mirel.Economy;
using Mirel.Quests;
using Mirel.Travel;
using Mirel.Tutorial;

namespace Gallery;

/// <summary>
/// Plays the story from its first quest to its last with a real mouse in a real window, which takes most of an hour:
/// <c>xvfb-run dotnet run --project tests/Gallery -- mouse --data FOLDER</c>. With <c>--hasty</c> it is somebody who reads nothing and taps too
/// much, with <c>--fingers</c> it needs no window and takes minutes; <c>--tell</c> prints what it does, and each window that opens, and
/// <c>--further 60</c> plays levels for an hour behind the end. Ends with 1 when the story stops or the game reports a fault.
/// </summary>
internal static class MousePage
{
    private const float FrameTime = 1 / 60f;
    private const float LongestFrame = 0.15f;

    private const string TheEnd = "The story is over.";

    /// <summary>Seconds without a new step of the story.</summary>
    private const double Patience = 1500;

    /// <summary>What boils in the cauldron needs real time, however fast the game runs.</summary>
    private static readonly TimeSpan RealPatience = TimeSpan.FromMinutes(1);

    /// <summary>In frames, between two scenes that follow each other.</summary>
    private const int LongestPause = 600;

    private static int _calmFrames;

    public static void Show(string[] options)
    {
        bool hasWindow = !options.Contains("--fingers");
        Luck.Source = new Random(1);
        MoveTeller.IsWanted = true;
        using var game = new Game();
        if (hasWindow)
            game.OpenWindow("Mirel", 960, 540);
        else
            Screen.Resize(1280, 720);
        string? fault = null;
        EngineLog.Written += entry =>
        {
            if (entry.Kind is not (LogKind.Info or LogKind.Warning))
                fault ??= entry.Text;
        };
        using var services = Boot.Start();
        var player = new MousePlayer(hasWindow ? new MouseHand() : new FingerHand(), options.Contains("--hasty"));
        string scene = "";
        int deeds = 0;
        var frame = Stopwatch.StartNew();
        double time = 0, changed = 0;
        if (options.Contains("--tell"))
            SignalsContext.GetEventSignalByEvent(nameof(EventEnum.WindowOpen)).AddListener((_, window, _, _) => Console.WriteLine($"  {time:0.0} [{window}]"));
        var sinceChange = Stopwatch.StartNew();
        double? end = null;
        while (!game.HasQuit && fault is null && (end is not null || time - changed < Patience || sinceChange.Elapsed < RealPatience))
        {
            // What loads on other threads needs real time.
            if (hasWindow || !GameState.IsReady)
                Thread.Sleep(TimeSpan.FromSeconds(Math.Max(FrameTime - frame.Elapsed.TotalSeconds, 0)));
            float passed = hasWindow ? Math.Clamp((float)frame.Elapsed.TotalSeconds, FrameTime, LongestFrame) : FrameTime;
            frame.Restart();
            game.Step(passed);
            time += passed;
            player.Frame();
            if (time >= end)
                return;
            if (options.Contains("--tell") && player.Deeds != deeds)
            {
                deeds = player.Deeds;
                Console.WriteLine($"  {time:0.0} {player.LastDeed}");
            }
            string now = Describe();
            if (now == scene)
                continue;
            (scene, changed) = (now, time);
            sinceChange.Restart();
            Console.WriteLine($"{time / 60:0.0} {scene}");
            if (scene == TheEnd)
                end ??= time + 60 * double.Parse(PlayPage.Option("--further") ?? "0");
        }
        Console.WriteLine(fault ?? $"The story stops: {player.LastDeed} {TutorialsManager.Instance.ActiveTutorialName()}");
        Environment.ExitCode = 1;
    }

    private static string Describe()
    {
        if (!GameState.IsReady)
            return "";
        if (StoryPlayer.HasSeenAll)
        {
            _calmFrames = ObjectScene.IsTellingStory ? 0 : _calmFrames + 1;
            return _calmFrames > LongestPause ? TheEnd : "The last scene";
        }
        if (GlobalQuestManager.Instance.GetActiveQuest() is not { } quest)
            return "";
        return $"{quest.Name}: {StoryPlayer.Tell(quest)}";
    }
}
