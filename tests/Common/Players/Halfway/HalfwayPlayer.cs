using System.Numerics;
using Kernova.Localizations;
using Kernova.UI;
using Kernova.Utils;
using Match3;
using Match3.ECS.Listeners;
using Match3.Infrastructure;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Time.Testing;
using Mirel.App;
using Mirel.Economy;
using Mirel.Persistence;
using Mirel.Quests;
using Mirel.Travel;
using Mirel.Tutorial;
using UI.Setup.Error;

namespace Common;

/// <summary>How far the player has come in the story.</summary>
internal enum Stage
{
    New = 0,
    Middle = 1,
    Done = 2,
}

/// <summary>
/// One run of the game with somebody who finishes nothing: begins something in a place, is interrupted, and lets the game calm down. Then
/// nothing may be left of it, and when it begins again it must look as it did the first time.
/// </summary>
public sealed class HalfwayPlayer : IDisposable
{
    private const float Frame = 1 / 60f;

    /// <summary>In frames, without anything new on the screen.</summary>
    private const int Patience = 8000;

    private const int TimeToCalmDown = 60;
    private const int FramesForPicture = 20;
    private const int TimeBetweenTouches = 20;
    private const int TimeToShow = 150;
    private const int Glances = 12;
    private const int FramesBetweenGlances = 7;

    private const int LastInterruptions = 4;
    private const int LongLevel = 24 * 60 * 60;
    private const int SecondsForLife = 1000;

    /// <summary>Each of another kind.</summary>
    private const int BeginningsOfRun = 4;
    private const int DeedsOfRun = 12;

    public static IReadOnlyList<string> Places { get; } = ["grandfather", "ml_1_07_carl", "ml_1_08_dramatist", "greenhouse"];

    /// <summary>What leads on where nothing can be closed.</summary>
    private static readonly string[] Forward = ["Skip", "Start", "Take", "Collect", "Tap", "Ok", "Go", "Next", "Close", "Answer", "Yes", "Leave"];

    /// <summary>Lead nowhere, or out of the game.</summary>
    private static readonly string[] Unwanted = ["MainBar", "Wand", "ConfirmExit/Whole/Panel/Buttons/Yes"];

    private readonly FakeTimeProvider _clock = new(DateTimeOffset.UtcNow);
    private readonly Game _game = new();
    private readonly ServiceProvider _services;
    private readonly string _place;
    private readonly int _seed;
    private readonly Stage _stage;
    private readonly Dictionary<string, SortedSet<string>> _first = [];
    private readonly HashSet<string> _told = [];

    /// <summary>Closes windows without using them, so that they can be expected to look the same again.</summary>
    private readonly bool _isCareful;

    /// <summary>Of ten windows so many are gone on with; the others are closed.</summary>
    private int _eagerness;

    private string _begun = "the start";
    private readonly List<string> _interruptions = [];

    private readonly bool _hasWindow;
    private bool _isWaitingLong;

    /// <summary>The board that has been looked at last.</summary>
    private double _seenBoard;
    private double _endedBoard;

    /// <param name="hasWindow">Only then can pictures be taken.</param>
    public HalfwayPlayer(string place, int seed, bool hasWindow = false)
    {
        (_place, _seed, _hasWindow, Random) = (place, seed, hasWindow, new Random(seed));
        (_stage, _isCareful) = ((Stage)Random.Next(3), Random.Next(2) == 0);
        Time.Clock = _clock;
        if (hasWindow)
            _game.OpenWindow("Mirel", 1280, 720);
        Screen.Resize(1280, 720);
        EngineLog.Written += Hear;
        _services = Boot.Start();
    }

    /// <summary>Each deed has its own, so that it is the same again, however long those before it have taken.</summary>
    internal Random Random { get; private set; }

    /// <summary>Comes with what was begun, what came between, and what is wrong now.</summary>
    public event Action<string>? FoundFault;

    /// <summary>Comes with each touch, and with what is on the screen then.</summary>
    public event Action<string>? Acted;

    /// <summary>A part of the names of what is begun.</summary>
    public string Only { get; init; } = "";

    public int Deeds { get; private set; }

    public void Dispose()
    {
        _game.Dispose();
        EngineLog.Written -= Hear;
        _services.Dispose();
    }

    public void Play()
    {
        if (!CalmDown() || !Advance() || !Return())
            return;
        Random = new Random(_seed);
        // There are a hundred windows, and one cauldron.
        Beginning[][] kinds = [.. Beginning.FindAll().Where(beginning => beginning.Name.Contains(Only)).GroupBy(static beginning => beginning.Kind).Select(static kind => kind.ToArray())];
        Random.Shuffle(kinds);
        Beginning[] chosen = [.. kinds.Take(BeginningsOfRun).Select(kind => kind[Random.Next(kind.Length)])];
        Beginning[] plan = [.. Enumerable.Range(0, DeedsOfRun).Select(number => chosen[number % chosen.Length])];
        Random.Shuffle(plan);
        for (int i = 0; i < plan.Length; i++)
        {
            Random = new Random((_seed * plan.Length) + i);
            if (!Try(plan[i]))
                return;
        }
    }

    internal void Step(int frames = 1)
    {
        for (; frames > 0; frames--)
        {
            _clock.Advance(TimeSpan.FromSeconds(Frame));
            _game.Step(Frame, hasPicture: _hasWindow && Time.Frame % FramesForPicture == 0);
            // What loads on other threads needs real time.
            if (!GameState.IsReady || ObjectScene.IsSceneLoading || _isWaitingLong)
                Thread.Sleep(1);
        }
    }

    internal string FindOtherPlace() => Places.Where(place => place != _place).ElementAt(Random.Next(Places.Count - 1));

    /// <returns>False when the game can't be played on.</returns>
    private bool Try(Beginning beginning)
    {
        (_begun, _eagerness) = (beginning.Name, _isCareful ? 0 : Random.Next(1, 10));
        _interruptions.Clear();
        Beginning.FillBag();
        PortfolioManager.Instance.SetLives(!_isCareful && Random.Next(4) == 0 ? 1 : 5);
        if (!beginning.Begin(this))
            return true;
        Deeds++;
        // The first time is seen to its end, later ones only now and then.
        if (_isCareful && beginning.IsAlwaysTheSame && (!_first.ContainsKey(beginning.Name) || Random.Next(2) == 0))
            Look(beginning.Name, beginning.HasWindow);
        Step(Random.Next(3) == 0 ? Random.Next(1, 12) : Random.Next(10, 200));
        Interrupt();
        if (Random.Next(2) == 0)
        {
            Step(Random.Next(1, 100));
            Interrupt();
        }
        return CalmDown() && Return();
    }

    private void Interrupt()
    {
        Interruption[] all = [.. Interruption.All];
        Random.Shuffle(all);
        _interruptions.Add(all.First(interruption => interruption.Come(this)).Name);
    }

    /// <param name="hasWindow">It must open each time. Others can lead to other things than before, once the story has gone on.</param>
    private void Look(string what, bool hasWindow = false)
    {
        Step(TimeToShow);
        var now = PlayerView.Take();
        // What blinks and turns shows all of itself in a while.
        for (int i = 0; i < Glances; i++)
        {
            Step(FramesBetweenGlances);
            now.UnionWith(PlayerView.Take());
        }
        if (!_first.TryGetValue(what, out var first))
        {
            _first.Add(what, now);
            return;
        }
        // Some windows come by themselves.
        var (before, after) = (first.Select(PlayerView.WindowOf).ToHashSet(), now.Select(PlayerView.WindowOf).ToHashSet());
        if (!hasWindow || before.Overlaps(after))
            before.IntersectWith(after);
        string[] changes =
        [
            .. first.Except(now).Where(IsExpected).Select(static seen => "no more " + seen),
            .. now.Except(first).Where(IsExpected).Select(static seen => "now " + seen),
        ];
        if (changes.Length > 0)
            Report($"{what} looks otherwise than the first time: {string.Join("; ", changes)}");

        bool IsExpected(string seen) => before.Contains(PlayerView.WindowOf(seen));
    }

    /// <summary>Leads on whatever is open until nothing is left of it.</summary>
    private bool CalmDown()
    {
        var seen = new HashSet<string>();
        int calm = 0, next = TimeBetweenTouches;
        for (int frame = 1; frame < Patience && !_game.HasQuit; frame++)
        {
            _isWaitingLong = frame > Patience / 8;
            Step();
            calm = Leftovers.Find().Any() ? 0 : calm + 1;
            if (calm == TimeToCalmDown)
            {
                Screen.Resize(1280, 720);
                Localization.Instance.SetLanguage("English");
                return true;
            }
            if (frame < next)
                continue;
            bool isNew = seen.Add(DescribeScreen() + string.Join('\n', PlayerView.Take()));
            if (isNew)
                frame = 1;
            LeadOn(isNew);
            // Some things take their time, and the player learns to leave it to them.
            next = frame + TimeBetweenTouches + Random.Next(frame / 10 + 1);
        }
        if (!_game.HasQuit)
            Report(DescribeScreen());
        return false;
    }

    private static string DescribeScreen() =>
        $"{string.Join(", ", Leftovers.Find())}; buttons: {string.Join(", ", ScreenButtons.All.Where(static button => button.IsInReach).Select(static button => button.Owner.Path))}";

    /// <param name="isNew">What is on the screen. Else the last touch has led nowhere.</param>
    private void LeadOn(bool isNew)
    {
        // Who is taught a level follows.
        if (!InterfaceController.Instance.HasActiveWindows && UIBorder.Instance?.Owner.Get<M3GuiHelper>()?.WantedGesture is var (start, end))
        {
            Drag(start, end);
            return;
        }
        if (UIBorder.IsGameStarted && !ObjectScene.IsSceneLoading && UIBorder.Instance is { } board && ObjectScene.CurrentM3Level is { } level)
        {
            if (_seenBoard != board.LevelStartTime)
                BeginLevel(board, level);
            else if (InterfaceController.Instance.HasActiveWindows)
                PressForward();
            else if (_endedBoard != _seenBoard)
                EndLevel(board, level);
            return;
        }
        bool canClose = InterfaceController.Instance.HasActiveWindows && !ObjectScene.IsPlaceOutOfSight && !ObjectScene.IsTellingStory;
        if (_eagerness > 0 && Random.Next(12) == 0)
        {
            Interrupt();
        }
        else if (canClose && (_isCareful ? isNew : Random.Next(10) >= _eagerness))
        {
            Tell("goes back");
            InterfaceController.Instance.BackButtonPressed();
        }
        else
        {
            PressForward();
        }
    }

    private void EndLevel(UIBorder board, M3Level level)
    {
        _endedBoard = _seenBoard;
        // Whoever has no life left had better win.
        int end = PortfolioManager.Instance.HasLives ? Random.Next(3) : 2;
        Tell(end switch { 0 => "leaves the level", 1 => "loses", _ => "wins" });
        if (end == 0)
            level.Terminate();
        else
            ((IGameCompleteListener)board).OnGameComplete(isWin: end == 2);
    }

    private void BeginLevel(UIBorder board, M3Level level)
    {
        _seenBoard = board.LevelStartTime;
        // What a level completes is told in the place, and endless lives can end now.
        if (Random.Next(3) == 0)
            GlobalQuestManager.Instance.GetActiveQuest()?.Finish();
        if (!_isCareful && Random.Next(3) == 0)
        {
            Tell("has no life left");
            SynchronousDateTime.DebugTimeShift += LongLevel;
            PortfolioManager.Instance.SetLives(0);
            PortfolioManager.Instance.LifeRestoreTime = SynchronousDateTime.GetUtcNowTimeStampWithOffset(SecondsForLife);
        }
        Look($"level {level.Name}");
        if ((InterfaceController.Instance.HasActiveWindows && !InterfaceController.Instance.IsWindowSetuped<SaveNotWritten>()) || ObjectScene.IsTellingStory)
            Report($"something of the place lies over the board of level {level.Name}: {DescribeScreen()}");
    }

    private void PressForward()
    {
        // Some buttons wait until a box is ticked.
        if (Random.Next(4) == 0
            && Game.Current.Scenes.FindAll<Toggle>().Find(static box => box is { Interactable: true, Owner.ActiveInTree: true, IsOn: false }) is { } box)
        {
            box.IsOn = true;
            return;
        }
        Button[] buttons = [.. ScreenButtons.All.Where(static button => !Array.Exists(Unwanted, button.IsNamed) && button.IsInReach)];
        if (buttons.Length == 0)
            return;
        var close = Random.Next(3) == 0 ? Array.Find(buttons, static button => button.IsNamed("Close")) : null;
        var known = close ?? Forward.Select(name => Array.Find(buttons, button => button.IsNamed(name))).FirstOrDefault(static button => button is not null);
        // The right one may still be on its way.
        if (known is null && Random.Next(2) == 0)
            return;
        if (known is null || Random.Next(4) == 0)
        {
            known = buttons[Random.Next(buttons.Length)];
            // It may have taken something, and other windows tell of it.
            _first.Clear();
        }
        Drag(known.ScreenPlace, known.ScreenPlace);
    }

    private void Drag(Vector2 from, Vector2 to)
    {
        Tell($"touches {Touches.FindHandler<ITouchClick>(_game.Touches.Find(from).Target)?.Path}");
        Input.Press(from);
        Step();
        if (from != to)
            Input.Move(to);
        Step();
        Input.Release(to);
    }

    private bool Advance()
    {
        if (_stage == Stage.New)
            return true;
        foreach (string tutorial in TutorialsManager.Instance.TutorialsConfig!.Tutorials)
            SaveFacade.Tutorials.SetTutorialPassed("tutorials/" + tutorial);
        TutorialsManager.Instance.BreakCurrent();
        foreach (var booster in Beginning.Boosters)
            SaveFacade.Match3.SaveBoosterUnlockState(booster);
        _begun = $"the way to {_stage}";
        GlobalQuestManager.SkipMainLineTo(_stage == Stage.Middle ? "quest_lines/ml_1_07_carl" : "quest_lines/ml_1_08_dramatist");
        Step(10);
        if (!CalmDown())
            return false;
        if (_stage == Stage.Done)
            GlobalQuestManager.Instance.GetActiveQuestLines(QuestLineTypeEnum.MainQuestLine).ForEach(static line => line.Finish());
        return CalmDown();
    }

    private bool Return()
    {
        if (ObjectScene.GetCurrentLocationName() == "location/" + _place)
            return true;
        LoadLocationCommand.CreateAndExecute(_place);
        Step(2);
        return CalmDown();
    }

    private void Hear(LogEntry entry)
    {
        if (entry.IsFault)
            Report(entry.Text.Split('\n')[0]);
    }

    /// <summary>What has been begun, and what came between lately.</summary>
    private string Deed => string.Join(", then ", _interruptions.TakeLast(LastInterruptions).Prepend(_begun));

    private void Tell(string deed) => Acted?.Invoke($"{Time.Frame} {Deed}: {deed}");

    private void Report(string fault)
    {
        if (_told.Add(fault))
            FoundFault?.Invoke($"{_place}, {_stage}: {Deed}: {fault}");
    }
}
