using Kernova.UI;
using Mirel.Economy;
using Mirel.Persistence;
using Mirel.Quests;
using Mirel.Travel;
using Mirel.Tutorial;
using UI.Setup.Error;

namespace Common;

/// <summary>
/// One run of the game with somebody who finishes nothing: begins something in a place, is interrupted, and lets the game calm down. Then
/// nothing may be left of it, and when it begins again it must look as it did the first time.
/// </summary>
public sealed partial class HalfwayPlayer : IDisposable
{
    private const int TimeToShow = 150;
    private const int TimeToCover = 60;

    private const int LastInterruptions = 4;

    /// <summary>Each of another kind.</summary>
    private const int BeginningsOfRun = 4;
    private const int DeedsOfRun = 12;

    public static IReadOnlyList<string> Places { get; } = ["grandfather", "ml_1_07_carl", "ml_1_08_dramatist", "greenhouse"];

    private readonly FastGame _game;
    private readonly string _place;
    private readonly int _seed;
    private readonly Stage _stage;
    private readonly Dictionary<string, SortedSet<string>> _first = [];
    private readonly HashSet<string> _told = [];
    private readonly List<string> _interruptions = [];
    private readonly PressWatch _watch;
    private readonly SceneWatch _scenes;

    /// <summary>Closes windows without using them, so that they can be expected to look the same again.</summary>
    private readonly bool _isCareful;

    /// <summary>Of ten windows so many are gone on with; the others are closed.</summary>
    private int _eagerness;

    private string _begun = "the start";

    /// <param name="hasWindow">Only then can pictures be taken.</param>
    public HalfwayPlayer(string place, int seed, bool hasWindow = false)
    {
        (_place, _seed, Random) = (place, seed, new Random(seed));
        (_stage, _isCareful) = ((Stage)Random.Next(3), Random.Next(2) == 0);
        _watch = new PressWatch(() => Step());
        _game = new FastGame(hasWindow);
        _game.Failed += Report;
        _scenes = new SceneWatch();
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

    public void Dispose() => _game.Dispose();

    public void Play()
    {
        if (!CalmDown() || !Advance() || !Return())
            return;
        Random = new Random(_seed);
        // There are a hundred windows, and one cauldron.
        Beginning[][] kinds =
        [
            .. from beginning in Beginning.FindAll()
               where beginning.Name.Contains(Only)
               group beginning by beginning.Kind into kind
               select kind.ToArray(),
        ];
        if (kinds.Length == 0)
        {
            Report($"nothing here is called {Only}");
            return;
        }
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
            _game.Step();
            if (_scenes.Look() is { } fault)
                Report(fault);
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
        {
            Look(beginning.Name, beginning.HasWindow);
            if (InterfaceController.Instance.HasActiveWindows && !InterfaceController.Instance.IsWindowSetuped<SaveNotWritten>() && Random.Next(2) == 0)
            {
                Cover();
                Look(beginning.Name, beginning.HasWindow);
            }
        }
        Step(Random.Next(3) == 0 ? Random.Next(1, 12) : Random.Next(10, 200));
        Interrupt();
        if (Random.Next(2) == 0)
        {
            Step(Random.Next(1, 100));
            Interrupt();
        }
        return CalmDown() && Return();
    }

    /// <summary>Such as the bank, or a question. What lies below comes back as it was.</summary>
    private void Cover()
    {
        _interruptions.Add("behind another window");
        InterfaceController.Instance.ShowWindow(SaveNotWritten.Create(null));
        Step(TimeToCover);
        InterfaceController.Instance.CloseWindow<SaveNotWritten>();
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
        var now = PlayerView.Watch(() => Step());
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

    /// <summary>What has been begun, and what came between lately.</summary>
    private string Deed => string.Join(", then ", _interruptions.TakeLast(LastInterruptions).Prepend(_begun));

    private void Tell(string deed) => Acted?.Invoke($"{Time.Frame} {Deed}: {deed}");

    private void Report(string fault)
    {
        if (_told.Add(fault))
            FoundFault?.Invoke($"{_place}, {_stage}: {Deed}: {fault}");
    }
}
