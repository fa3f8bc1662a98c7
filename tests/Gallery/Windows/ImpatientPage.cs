using Kernova.UI;
using Microsoft.Extensions.Time.Testing;
using Mirel.Economy;
using Mirel.Persistence;
using Mirel.Travel;
using UI.Setup.Error;

namespace Gallery;

/// <summary>
/// Presses each button of each window twice, at once or with a breath between, and Escape in the middle of it. Tells what was reported,
/// what the purse says afterwards, which buttons do nothing, and which windows keep the player or look otherwise after another one has covered
/// them: `impatient grandfather --data DIR --only Lives,Win`.
/// </summary>
internal static class ImpatientPage
{
    private const float Frame = 1 / 30f;

    private static readonly int[] Hastes = [0, 1, Patient];

    /// <summary>Waits for what the first press does.</summary>
    private const int Patient = 8;

    /// <summary>Goes with the frames, which come as fast as they can.</summary>
    private static readonly FakeTimeProvider Clock = new(DateTimeOffset.UtcNow);

    public static void Fill(Game game)
    {
        Time.Clock = Clock;
        var windows = AlbumPage.Prepare(game);
        var watch = new PressWatch(() => Step(game));
        string[]? only = PlayPage.Option("--only")?.Split(',');
        string deed = "";
        var dead = new HashSet<string>();
        EngineLog.Written += entry =>
        {
            if (entry.Kind is LogKind.Error or LogKind.Exception)
                Console.WriteLine($"FAULT {deed}: {entry.Text.Split('\n')[0]}");
        };
        // As the start of the game leaves it.
        LoadingScreen.Instance.HideWithFading(LoadingScreen.Instance.TurnOff);
        Wait(game, 60);
        foreach (var (name, open) in windows.Where(kind => only?.Contains(AlbumPage.FileName(kind.Key)) ?? true))
        {
            if (TryOpen(name, open))
            {
                Wait(game, 60);
                Cover(game, name);
                Leave(game, name);
            }
            for (int button = 0, buttons = 1; button < buttons; button++)
            {
                foreach (int haste in Hastes)
                {
                    deed = name;
                    if (!TryOpen(name, open))
                        break;
                    // Some press before the window has come.
                    Wait(game, haste == 1 ? 6 : 40);
                    Button[] all = [.. ScreenButtons.All.Where(static button => button.IsInReach)];
                    buttons = all.Length;
                    if (button >= buttons)
                        break;
                    var (place, path) = (all[button].ScreenPlace, all[button].Owner.Path);
                    deed = $"{name}: {path} ({haste})";
                    string before = Purse();
                    if (haste != Patient)
                        Tap(game, place);
                    else if (!watch.DoesSomething(all[button]) && dead.Add(path))
                        Console.WriteLine($"DEAD {deed}");
                    Wait(game, haste);
                    Tap(game, place);
                    Wait(game, haste);
                    if (haste == 1)
                        Escape(game);
                    Wait(game, 60);
                    if (Purse() is var after && after != before)
                        Console.WriteLine($"{deed}: {before} -> {after}");
                    Leave(game, deed);
                }
            }
        }
        game.RequestQuit();
    }

    /// <summary>Much has been done before: there may be no quest left to show.</summary>
    private static bool TryOpen(string name, Action open)
    {
        try
        {
            open();
            return true;
        }
        catch (Exception e) when (e is ArgumentException or InvalidOperationException)
        {
            Console.WriteLine($"NOTHING for {name}: {e.Message}");
            return false;
        }
    }

    /// <summary>The same window must come back from behind another one.</summary>
    private static void Cover(Game game, string name)
    {
        if (InterfaceController.Instance.IsWindowSetuped<SaveNotWritten>())
            return;
        var before = PlayerView.Watch(() => Step(game));
        InterfaceController.Instance.ShowWindow(SaveNotWritten.Create(null));
        Wait(game, 30);
        InterfaceController.Instance.CloseWindow<SaveNotWritten>();
        Wait(game, 60);
        var after = PlayerView.Watch(() => Step(game));
        string[] changes = [.. before.Except(after).Select(static seen => "no more " + seen), .. after.Except(before).Select(static seen => "now " + seen)];
        if (changes.Length > 0)
            Console.WriteLine($"OTHERWISE {name} after another window has covered it: {string.Join("; ", changes)}");
    }

    private static void Leave(Game game, string deed)
    {
        for (int tries = 0; InterfaceController.Instance.HasActiveWindows && tries < 12; tries++)
        {
            Escape(game);
            Wait(game, 20);
        }
        if (InterfaceController.Instance.HasActiveWindows)
            Console.WriteLine($"STAYS {deed}: {string.Join(", ", ScreenButtons.All.Where(static button => button.IsInReach).Select(static button => button.Owner.Path))}");
        InterfaceController.Instance.DiscardAbsolutelyAllWindows();
        Wait(game, 5);
        while (ObjectScene.IsSceneLoading)
            GoOnToPlace(game);
    }

    /// <summary>Some tasks lead to another one, through its gates.</summary>
    private static void GoOnToPlace(Game game)
    {
        Wait(game, 5);
        Thread.Sleep(1);
        if (ScreenButtons.All.FirstOrDefault(static button => button.IsNamed("LoadingScreen") && button.IsInReach) is { } gates)
            Tap(game, gates.ScreenPlace);
    }

    private static string Purse() =>
        $"{PortfolioManager.Instance.CrystalsCount} crystals, {SaveFacade.Inventory.GetItemsByMask("").Sum(static item => item.Value.Count)} things";

    private static void Escape(Game game)
    {
        Input.Press(Key.Escape);
        Step(game);
        Input.Release(Key.Escape);
    }

    private static void Tap(Game game, System.Numerics.Vector2 place)
    {
        Input.Press(place);
        Step(game);
        Input.Release(place);
        Step(game);
    }

    private static void Wait(Game game, int frames)
    {
        for (int i = 0; i < frames; i++)
            Step(game);
    }

    private static void Step(Game game)
    {
        Clock.Advance(TimeSpan.FromSeconds(Frame));
        game.Step(Frame, hasPicture: false);
    }
}
