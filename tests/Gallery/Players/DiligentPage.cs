using System.Globalization;
using Kernova.Saves;
using Kernova.UI;
using Match3.ECS.Listeners;
using Match3.Infrastructure;
using Mirel.App;
using Mirel.Economy;
using Mirel.Persistence;
using Mirel.Quests;
using Mirel.Travel;
using Mirel.Tutorial;

namespace Gallery;

/// <summary>
/// Plays the story from its first quest to its last, without a window, and tells what each quest takes and gives: `diligent`, or with
/// other luck `diligent 7`. With `diligent 7 FOLDER` the save after each task stays there, to be played on with `--data`. Another
/// place is played with `--from greenhouse --won 7`, as if the first one and these levels had been. With `--on 2027-08-11`
/// the story begins on that day, and with `--data FOLDER` it goes on from the save there. With `--wild` the player does what comes to
/// mind, in any order and place. Ends with 1 when the story stops.
/// </summary>
internal static class DiligentPage
{
    private const int Patience = 1500;
    private const int LongPatience = 20000;
    private const int LongestLoading = 20000;
    private const int FramesForStep = 20;

    /// <summary>In steps. Then nobody has another wish.</summary>
    private const int LongestScene = 200;

    private const float SecondsForReading = 2;

    /// <summary>Until the clouds before it are gone, and somebody explains it.</summary>
    private const float SecondsBeforeLevel = 5;

    /// <summary>What leads on in a window, in the order of its worth.</summary>
    private static readonly string[] Forward = ["Skip", "Take", "Next", "Tap", "Repair", "Ok", "Start", "Go", "Close", "Answer", "Cancel"];

    private static string? _keptSaves;

    /// <summary>Null for the beginning of the story.</summary>
    private static string? From => PlayPage.Option("--from");

    /// <summary>The last button, while others have not had a chance yet.</summary>
    private static string? _pressed;

    /// <summary>When the last level on the screen began.</summary>
    private static double _endedLevel;

    public static void Show(string[] options)
    {
        string[] named = [.. options.TakeWhile(static option => !option.StartsWith('-'))];
        Luck.Source = new Random(named.Length > 0 ? int.Parse(named[0]) : 1);
        _keptSaves = named.ElementAtOrDefault(1);
        PageFolder.Use("diligent");
        Run();
        PageFolder.Clear();
    }

    private static void Run()
    {
        Screen.Resize(1280, 720);
        using var game = new Game();
        EngineLog.Written += static entry =>
        {
            if (entry.Kind is not (LogKind.Info or LogKind.Warning))
                Console.WriteLine(entry.Text);
        };
        using var services = Boot.Start();
        Environment.ExitCode = Play(game) ? 0 : 1;
    }

    private static bool Play(Game game)
    {
        var ledger = new StoryLedger(PlayPage.Option("--on") is { } day ? DateTime.Parse(day, CultureInfo.InvariantCulture) : null);
        bool isWild = CommandLine.Has("--wild");
        var player = new DiligentPlayer(ledger) { IsWild = isWild };
        string quest = "";
        bool isThere = From is null;
        int loading = 0;
        for (int idle = 0; idle < (isWild ? LongPatience : Patience) && player.Missing is null; idle++)
        {
            for (int frame = 0; frame < FramesForStep; frame++)
                game.Step();
            if (!GameState.IsReady || ObjectScene.IsSceneLoading)
            {
                Press(game);
                Thread.Sleep(5);
                // Other threads need their time, too, on a busy machine.
                if (++loading < LongestLoading)
                    idle--;
                continue;
            }
            loading = 0;
            if (!isThere)
            {
                isThere = true;
                idle = 0;
                GoTo(From!);
                continue;
            }
            // Every day has quests of its own.
            var active = GlobalQuestManager.Instance.GetActiveQuest() is { QuestLine.LineType: not QuestLineTypeEnum.DailyQuestLine } story ? story : null;
            if ((active?.Name ?? "") != quest)
            {
                if (quest.Length > 0)
                    ledger.CloseQuest(quest);
                else if (!ledger.HasBegun)
                    ledger.Begin();
                (quest, idle) = (active?.Name ?? "", 0);
            }
            else if (quest.Length == 0 && idle > LongestScene && (From is null || isWild ? StoryPlayer.HasSeenAll : IsPlaceDone))
            {
                ledger.PrintAll();
                Console.WriteLine(string.Join(", ", GlobalQuestManager.Instance.QuestLines));
                return true;
            }
            if (active is not null)
                KeepSave($"{active.Name}-{active.TaskList!.CompletedCount}");
            string? before = _pressed;
            bool hasPressed = Press(game);
            if (hasPressed ? before == _pressed : InterfaceController.Instance.HasActiveWindows && !ObjectScene.IsInsideM3Level())
            {
                // It waits for the clock on the wall, which is slower here.
                Thread.Sleep(10);
                continue;
            }
            // So does what moves in a window.
            if (!hasPressed && InterfaceController.Instance.HasActiveWindows)
                Thread.Sleep(10);
            ledger.Pass(FramesForStep / 60f);
            if (hasPressed)
                ledger.Pass(SecondsForReading);
            else if (ObjectScene.IsInsideM3Level())
                EndLevel();
            else if (!InterfaceController.Instance.HasActiveWindows && active is not null && !(isWild && ObjectScene.IsTellingStory))
                player.Act(active);
            else if (active is null && ledger.HasBegun && idle % LongestScene == LongestScene - 1)
            {
                // A story of the season is told before the road goes on.
                if (GlobalQuestManager.Instance.GetAvailableQuestLines(QuestLineTypeEnum.SpecialQuestLine) is [var special, ..])
                    special.Accept();
                else
                    player.Travel();
            }
        }
        Console.WriteLine($"The story stops at {quest}: {(GlobalQuestManager.Instance.GetActiveQuest() is { } left ? StoryPlayer.Tell(left) : "")}");
        if (player.Missing is not null)
            Console.WriteLine($"The player can't get {player.Missing}.");
        Console.WriteLine(string.Join("\n", ScreenButtons.All.Select(static button => button.Owner.Path)));
        return false;
    }

    /// <summary>A lamp or an organ has begun one on the screen, where the bot has no hands: not even for what the level explains before it starts.</summary>
    private static void EndLevel()
    {
        if (UIBorder.Instance is not { } board || board.LevelStartTime == _endedLevel || Time.Now - board.LevelStartTime < SecondsBeforeLevel)
            return;
        _endedLevel = board.LevelStartTime;
        ((IGameCompleteListener)board).OnGameComplete(isWin: true);
    }

    private static bool IsPlaceDone => GlobalQuestManager.Instance.GetQuestline(From!)?.CurrentState == QuestLineStateEnum.Complete;

    /// <summary>The first place is done, and so are the levels on the way.</summary>
    private static void GoTo(string place)
    {
        GlobalQuestManager.Instance.GetActiveQuestLines(QuestLineTypeEnum.MainQuestLine).ForEach(static line => line.Finish());
        int won = int.Parse(PlayPage.Option("--won") ?? "0");
        while (M3LevelController.CurrentLevel is { } next && int.TryParse(next.LevelName.Split('/')[^1], out int number) && number <= won)
            M3Level.CompleteM3Level(next.LevelName);
        foreach (string lesson in TutorialsManager.Instance.TutorialsConfig!.Tutorials)
            SaveFacade.Tutorials.SetTutorialPassed($"tutorials/{lesson}");
        if (GlobalQuestManager.Instance.GetQuestline(place) is { Type: QuestLineTypeEnum.SideQuestLine, IsActive: false } side)
            side.SetAvailable();
        LoadLocationCommand.CreateAndExecute(place);
    }

    /// <param name="step">Quest and number of tasks that are done.</param>
    private static void KeepSave(string step)
    {
        // A scene is saved as a whole, when it is over.
        if (_keptSaves is null || !SaveBehavior.Instance.IsFlushEnabled || Path.Combine(_keptSaves, step["quests/".Length..].Replace('/', '-')) is var target && Directory.Exists(target))
            return;
        SaveLoop.SaveTo(SaveFlags.Disk);
        foreach (string file in Directory.GetFiles(Storage.Root, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(target, Path.GetRelativePath(Storage.Root, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy, overwrite: true);
        }
    }

    /// <summary>Something is open, and is led on or closed, unless it moves.</summary>
    private static bool Press(Game game)
    {
        var buttons = ScreenButtons.All.Where(static button => !button.Owner.Path.Contains("MainBar", StringComparison.Ordinal)).ToList();
        foreach (string name in Forward)
        {
            if (buttons.Find(button => button.IsNamed(name)) is not { } found)
                continue;
            found.Press();
            _pressed = found.Owner.Path;
            game.Step();
            return true;
        }
        _pressed = null;
        return false;
    }
}
