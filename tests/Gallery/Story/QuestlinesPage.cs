/*
 * Opens one questline window, chosen by name, over a place. Fill sets up the place and the
 * language, adds a GallerySideLine to the quest manager, makes it available and hands it to the
 * chosen entry of Kinds. Several entries first bring the line or an active quest into the state
 * that their window shows. GallerySideLine is built from JSON held in the code, so these windows
 * need no side questline among the game's configs. AlbumPage takes pictures of the same entries.
 */
using Kernova.Localizations;
using Kernova.UI;
using Kernova.Utils;
using Mirel.Quests;
using Mirel.Quests.Ui;
using UI.Setup.Match3;
using UI.Setup.Message;
using UI.Setup.Questline;

namespace Gallery;

/// <summary>
/// The windows of questlines over a place, with a small side questline of its own: `questlines grandfather --tell start`. Others
/// are listed below. `--language Russian` chooses a language.
/// </summary>
internal static class QuestlinesPage
{
    /// <summary>
    /// The entries get the line from the caller and may change it. When several run one after the
    /// other on the same line, as in an album, a later window sees what earlier ones did, such as
    /// the acceptance in "progress".
    /// </summary>
    internal static readonly Dictionary<string, Action<GlobalQuestLine>> Kinds = new()
    {
        ["start"] = static line => Show(Start.Create(line)),
        ["autostart"] = static line => Show(Autostart.Create(line)),
        ["progress"] = static line =>
        {
            // The line is accepted before the window is created from it.
            line.Accept();
            Show(Progress.Create(line));
        },
        ["finish"] = static line => Show(Finish.Create(line.QuestLine)),
        ["completed"] = static line => Show(Completed.Create(line.QuestLine)),
        ["prolong"] = static line => Show(ExpiredCanProlong.Create(line)),
        ["expired"] = static line => Show(ExpiredForever.Create(line)),
        ["end"] = static line => Show(QuestlineEnd.Create(line.QuestLine, null)),
        ["navigation"] = static _ => Show(UI.Setup.Questline.Navigation.Create()),
        ["info"] = static _ => Show(NavigationInfo.Create()),
        ["limit"] = static _ => Show(new LimitReached()),
        ["all"] = static _ => Show(AllSideQueslinesCompleted.Create(null)),
        ["day"] = static _ => Show(DailyQuestExpired.Create()),
        ["quest"] = static _ => Show(UI.Setup.Quests.Quest.Create(GlobalQuestManager.Instance.GetActiveQuests()[0], null, null)),
        ["reward"] = static _ =>
        {
            // Finishes the first active quest and then asks for the list again, so the window is
            // for whichever quest is first afterwards. With no active quest the index throws.
            GlobalQuestManager.Instance.GetActiveQuests()[0].Finish();
            Show(UI.Setup.Quests.Quest.Create(GlobalQuestManager.Instance.GetActiveQuests()[0], null, new(ShowNextQuest: true, ShowReward: true)));
        },
        // On the main bar: the button of other stories, and how far a chapter of the main one is.
        ["bar"] = static _ =>
        {
            UICentralNavigatorController.Instance.Refresh();
            // Finishes the first active quest of the main questline, if there is one; otherwise
            // only the refresh happens.
            GlobalQuestManager.Instance.GetActiveQuests(QuestLineTypeEnum.MainQuestLine).FirstOrDefault()?.Finish();
        },
        ["season-over"] = static line =>
        {
            // The end time is set before the attempt to expire, and the start window is created
            // last, from the changed line. The line keeps these changes afterwards.
            line.QuestLineSettings.ShowEndTime = 1;
            line.TryExpireQuestline();
            Show(Start.Create(line));
        },
    };

    /// <summary>
    /// The order matters: the place comes first, the line joins the manager before it becomes
    /// available, and the window is opened last.
    /// </summary>
    public static void Fill(Game game)
    {
        LocationPage.Fill(game);
        Localization.Instance.SetLanguage(PlayPage.Option("--language") ?? "English");
        var line = new GallerySideLine();
        // The game has no side questline yet.
        ((List<GlobalQuestLine>)GlobalQuestManager.Instance.QuestLines).Add(line);
        line.SetAvailable();
        // Takes a single name, not a list.
        Kinds.Named(PlayPage.Option("--tell") ?? "start")(line);
    }

    private static void Show(Kernova.UI.Setup.AbstractSetup? setup) => InterfaceController.Instance.ShowWindow(setup);
}

/// <summary>A small side questline with three places. It has three days, and two more for crystals.</summary>
public sealed class GallerySideLine(QuestLineTypeEnum type = QuestLineTypeEnum.SideQuestLine) : GlobalQuestLine(
    JsonCoder.Decode<TokenQuestLine>("""{ "item": "quest_lines/side", "ready_for_release": true, "duration": 3, "prolong": { "duration": 2, "Price": 15 } }""")!,
    ReadConfig(),
    type)
{
    /// <summary>
    /// The waypoints hang on one quest, quests/grandfather/quest_6, which is also the one born with
    /// the line. Its completion is the closure event of the second waypoint and the activation
    /// event of the third, so finishing that quest alone moves the line on. The title and
    /// description keys and the icons are those of the grandfather place.
    /// </summary>
    private const string Story = """
        {
          "title": "quests.grandfather.6.title", "description": "quests.grandfather.6.description", "congratulation": "quests.grandfather.7.description",
          "born": ["quests/grandfather/quest_6"], "quests_count": 3, "location": "location/grandfather",
          "lib": { "foto": { "swf": "place", "id": "well" }, "icon": { "swf": "place", "id": "well" }, "person": { "id": "alfred" } },
          "ribbon": { "active": true, "title": "quests.daily.7.title", "color": "#3c9be8", "outlineColor": "#123a5e" },
          "reward": [{ "item": "resources/real", "value": 20 }, { "item": "resources/energy", "value": 15 }, { "item": "craft_items/m3/rainbow", "value": 1 }],
          "message": { "complete": { "title": "", "text": "" } },
          "wp": [
            { "location": "location/grandfather", "icon": { "swf": "place", "id": "gate" }, "title": "quests.grandfather.1.title" },
            { "location": "location/ml_1_07_carl", "icon": { "swf": "place", "id": "gate" }, "title": "quests.grandfather.2.title", "closure_events": [{ "event": "QuestComplete", "item": "quests/grandfather/quest_6" }] },
            { "location": "location/grandfather", "icon": { "swf": "place", "id": "castle" }, "title": "quests.grandfather.3.title", "activation_events": [{ "event": "QuestComplete", "item": "quests/grandfather/quest_6" }] }
          ]
        }
        """;

    /// <summary>
    /// Static because it runs among the arguments of the base constructor, before the instance can
    /// be used.
    /// </summary>
    private static JConfigGlobalQuestLine ReadConfig()
    {
        var config = JsonCoder.Decode<JConfigGlobalQuestLine>(Story)!;
        // The JSON has no name for the config itself, so it is set here. It must equal the "item"
        // in the token passed to the base class.
        config.Self = "quest_lines/side";
        return config;
    }
}
