/*
 * Opens the windows one by one over a place and saves pictures of each to a folder. Prepare sets
 * up the place and gathers named actions from this page, the other gallery pages, the test windows
 * and the quest configs. Fill then filters them by --only, opens each, steps the game to each
 * moment, saves a picture and clears the screen for the next. Time passes only through Wait and
 * Tap, which step the game themselves, and at the end Fill asks the game to quit.
 */
using System.Globalization;
using System.Numerics;
using Kernova.Configs;
using Kernova.Localizations;
using Kernova.UI;
using Kernova.UI.Setup;
using Kernova.Utils;
using Match3.Hud;
using Mirel.Crafting;
using Mirel.Debuggers;
using Mirel.Location;
using Mirel.Quests;
using Mirel.Travel;
using Offers;
using UI.Setup.Craft;

namespace Gallery;

/// <summary>
/// A picture of every window over a place, one after the other: `album grandfather --language French --to FOLDER --size 1920x1080`.
/// `--only Lives,Win` takes some of them,
/// `--moments 0.3,0.8,3` several pictures of each, and `--tap` taps the middle after the first.
/// </summary>
internal static class AlbumPage
{
    /// <summary>
    /// Text rather than a number, because it stands in for the option and is parsed the same way.
    /// </summary>
    private const string SecondsToAppear = "2.2";
    private const float SecondsOfFrame = 0.1f;

    /// <summary>They are about things of this place.</summary>
    private static readonly string[] Grandfathers = ["repair", "repair-well", "repair-gate", "book"];

    private static readonly Dictionary<string, Action> Kinds = new()
    {
        ["craft-progress"] = static () => Open(
            UI.Setup.Craft.CraftProgress.Create("things.plank", new("items/plank", ""), new Slow(), BaseProgress.SpeedUpPrice)),
        ["repair-progress"] = static () => Open(
            UI.Setup.Repair.RepairProgress.Create("objects.boat", new("place/boat-broken", ""), new Slow(), BaseProgress.SpeedUpPrice)),
        ["repair"] = static () => Repair("boat"),
        ["repair-well"] = static () => Repair("well"),
        ["repair-gate"] = static () => Repair("gate"),
        ["book"] = static () => Open(Craft.Create(
            new ObjectCraftProcessor(Thing("workbench")), "objects.workbench",
            ["craft_items/grandfather/plank", "craft_items/grandfather/rope", "craft_items/grandfather/potion"])),
        ["cauldron"] = static () => Open(LocationCraft.Create(null, null)),
        ["prolong-choice"] = static () => Open(UI.Setup.Questline.ProlongExpiredChoice.Create(
            JsonCoder.Decode<TokenProlongParams>("""{ "duration": 2, "Price": 15 }""")!, static _ => { })),
        ["bank-calendar"] = static () =>
        {
            // The offer is started only if it exists and isn't running yet. The bank opens in
            // either case.
            if (OffersModel.Instance.GetOffer("calendar") is { StateType: not OfferStateTypes.Started } calendar)
                calendar.Start();
            Open(UI.Setup.Receive.Bank.Create(isOffer: false));
        },
        ["achieved"] = static () => UI.AchievementBanner.Show("star_lamp"),
        ["wallpapers"] = static () =>
        {
            var wallpapers = Assets.Get<SceneObject>("match3/loading/wallpapers")!.Copy().Get<Match3.WallpapersLoadingScreenController>()!;
            // Hides itself through the callback of ShowTips, so nothing else has to close it.
            wallpapers.ShowTips(() => wallpapers.Hide(null));
        },
        ["clouds"] = static () => Match3.LoadingScreen.Show(static () => Match3.LoadingScreen.Hide(null)),
    };

    public static void Fill(Game game)
    {
        var all = Prepare(game);
        string folder = PlayPage.Option("--to") ?? Directory.CreateTempSubdirectory("album-").FullName;
        Directory.CreateDirectory(folder);
        string[]? only = PlayPage.Option("--only")?.Split(',');
        // Seconds since the window was opened, expected in rising order, as Fill waits for the
        // difference. With 0.3,0.8,3 it waits 3, 5 and 22 frames; a moment earlier than the one
        // before adds no frames.
        float[] moments = [.. (PlayPage.Option("--moments") ?? SecondsToAppear).Split(',').Select(static moment => float.Parse(moment, CultureInfo.InvariantCulture))];
        // Names are compared in their file form. Unknown ones set a failing exit code, but
        // pictures of the known ones are still taken.
        if (only?.Except(all.Select(static kind => FileName(kind.Key))).ToArray() is { Length: > 0 } unknown)
        {
            Console.Error.WriteLine($"There is no {string.Join(", ", unknown)}. There are {string.Join(", ", all.Select(static kind => FileName(kind.Key)).Order())}. A new window needs its line in TestWindows.");
            Environment.ExitCode = 1;
        }
        // Ten frames for the place before the first window.
        Wait(game, 1);
        foreach (var (name, open) in all.Where(kind => only?.Contains(FileName(kind.Key)) ?? true))
        {
            open();
            float time = 0;
            foreach (float moment in moments)
            {
                Wait(game, moment - time);
                time = moment;
                // Two digits before the decimal make the file names sort by time. Moments that
                // agree to a tenth of a second get the same name.
                string number = moments.Length > 1 ? $"-{moment:00.0}" : "";
                game.Drawing.SavePicture(Path.Combine(folder, FileName(name) + number + ".png"));
                // The tap follows the first picture, so that one shows the window untouched and
                // only later moments can show the effect.
                if (moment == moments[0] && CommandLine.Has("--tap"))
                    Tap(game);
            }
            // Windows and the help fader are cleared and seven frames pass, so that the next
            // picture doesn't show remains of this window.
            InterfaceController.Instance.DiscardAbsolutelyAllWindows();
            game.Scenes.Find<HelpFaderInterface>()?.Hide();
            Wait(game, 0.7f);
        }
        game.RequestQuit();
    }

    /// <summary>A place, and all that can open over it.</summary>
    internal static List<KeyValuePair<string, Action>> Prepare(Game game)
    {
        LocationPage.Fill(game);
        FeastPage.Prepare();
        Localization.Instance.SetLanguage(PlayPage.Option("--language") ?? "English");
        // One line shared by all "line-" entries, which run in turn and may change its state.
        var line = new GallerySideLine();
        ((List<GlobalQuestLine>)GlobalQuestManager.Instance.QuestLines).Add(line);
        line.SetAvailable();
        bool isAtGrandfathers = ObjectScene.GetCurrentLocationName() == "location/grandfather";
        // A list of pairs, not a dictionary, so equal names from different sources don't throw.
        // "Three at once" and "Waiting ones" are left out.
        return [.. Kinds.Where(kind => isAtGrandfathers || !Grandfathers.Contains(kind.Key)).Concat(
            TestWindows.All.Where(static window => !window.IsInLevel).Select(static window => KeyValuePair.Create(window.Name, window.Show)))
            .Concat(FeastPage.Kinds).Concat(WindowsPage.Kinds.Where(static kind => kind.Key is not ("Three at once" or "Waiting ones")))
            .Concat(QuestlinesPage.Kinds.Select(kind => KeyValuePair.Create("line-" + kind.Key, (Action)(() => kind.Value(line)))))
            .Concat(DailyPage.Kinds)
            .Concat(Quests())];
    }

    /// <summary>
    /// "Waiting ones" becomes "Waiting-ones". Commas have to go, because --only is split at them.
    /// </summary>
    internal static string FileName(string window) => window.Replace(",", "").Replace(' ', '-');

    /// <summary>
    /// Tries numbers 1 to 9 for each questline and keeps those that have a config. For a line whose
    /// name ends in "grandfather", 6 gives the quest quests/grandfather/quest_6 under the name
    /// "grandfather-6".
    /// </summary>
    private static IEnumerable<KeyValuePair<string, Action>> Quests() =>
        from line in GlobalQuestManager.Instance.QuestLines
        let name = line.Name.Split('/')[^1]
        from number in Enumerable.Range(1, 9)
        let quest = $"quests/{name}/quest_{number}"
        where ConfigManager.IsConfigExist(quest)
        select KeyValuePair.Create($"{name}-{number}", (Action)(() => ShowQuest(quest, line.QuestLine)));

    private static void ShowQuest(string name, JConfigGlobalQuestLine line)
    {
        var quest = new ObjectQuest(new TokenQuest { Item = name }, line);
        // Run comes before the check below, as it may already open the quest's window; opening
        // another would put two on the screen.
        quest.Run();
        // One whose tasks have all been done before shows its reward by itself.
        if (!InterfaceController.Instance.IsWindowSetuped<UI.Setup.Quests.Quest>())
            Open(UI.Setup.Quests.Quest.Create(quest, null, null));
    }

    private static void Tap(Game game)
    {
        var middle = new Vector2(Screen.Width, Screen.Height) / 2;
        Input.Press(middle);
        // The step between lets the game see the press in a frame of its own. This frame isn't
        // counted in the moments of Fill.
        game.Step();
        Input.Release(middle);
    }

    private static void Wait(Game game, float seconds)
    {
        // Rounded, since a difference such as 0.8 - 0.3 divided by 0.1 may fall just under a whole
        // number and lose a frame if cut off.
        int frames = (int)MathF.Round(seconds / SecondsOfFrame);
        // Only what is taken is drawn; the first of the two fetches what has just appeared.
        for (int i = frames; i > 0; i--)
            game.Step(SecondsOfFrame, hasPicture: i <= 2);
    }

    private static void Open(AbstractSetup? setup) => InterfaceController.Instance.ShowWindow(setup);

    private static LocationObject Thing(string name) => LocationController.Current!.Objects.FindByName("objects/grandfather/" + name)!;

    /// <summary>
    /// Works only for objects whose config has a "repair" state with a script. The two handlers are
    /// empty, so the window's callbacks do nothing here.
    /// </summary>
    private static void Repair(string name)
    {
        var config = Thing(name).Config!;
        Open(UI.Setup.Repair.Repair.Create(config, "grandfather", static () => { }, static () => { }, "repair", config.GetStateToken("repair")!.Script!));
    }

    /// <summary>
    /// A progress that never moves: it reports one fixed value and ignores requests to speed up, so
    /// the progress windows look the same in each album.
    /// </summary>
    private sealed class Slow : IProgressProvider
    {
        private IProgressReceiver? _receiver;

        public void SubscribeOnProgress(IProgressReceiver? receiver)
        {
            _receiver = receiver;
            // The report comes a tenth of a second after the subscription and goes to whoever is
            // the receiver then. After an unsubscription the field is null and nothing is sent.
            Tween.Delay(0.1f).InRealTime().Then(() => _receiver?.OnTimerProgress(497, BaseProgress.SpeedUpPrice));
        }

        public void UnsubscribeOnProgress(IProgressReceiver? receiver) => _receiver = null;

        public void RequestProgressSpeedup() { }
    }
}
