using Kernova.UI;
using Microsoft.Extensions.Time.Testing;
using Mirel.Economy;
using Mirel.Persistence;

namespace Gallery;

/// <summary>
/// Presses each button of each window twice, at once or with a breath between, and Escape in the middle of it. Tells what was reported,
/// what the purse says afterwards, and which windows keep the player: `impatient grandfather --data DIR --only Lives,Win`.
/// </summary>
internal static class ImpatientPage
{
    private const float Frame = 1 / 30f;

    private static readonly int[] Hastes = [0, 1, 8];

    /// <summary>Goes with the frames, which come as fast as they can.</summary>
    private static readonly FakeTimeProvider Clock = new(DateTimeOffset.UtcNow);

    public static void Fill(Game game)
    {
        Time.Clock = Clock;
        var windows = AlbumPage.Prepare(game);
        string[]? only = PlayPage.Option("--only")?.Split(',');
        string deed = "";
        EngineLog.Written += entry =>
        {
            if (entry.Kind is LogKind.Error or LogKind.Exception)
                Console.WriteLine($"FAULT {deed}: {entry.Text.Split('\n')[0]}");
        };
        Wait(game, 30);
        foreach (var (name, open) in windows.Where(kind => only?.Contains(AlbumPage.FileName(kind.Key)) ?? true))
        {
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
                    Tap(game, place);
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
