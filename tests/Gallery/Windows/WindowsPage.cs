using System.Numerics;
using Kernova.Localizations;
using Kernova.UI;
using Kernova.UI.Editor;
using Kernova.UI.Setup;
using Mirel.App;
using Mirel.Config;
using Mirel.Economy;
using UI.Setup.Changes;
using UI.Setup.Choice;
using UI.Setup.Error;
using UI.Setup.Info;
using UI.Setup.MainUI;
using UI.Setup.Match3;
using UI.Setup.Message;
using Bubbles = UI.Setup.Bubbles;

namespace Gallery;

/// <summary>
/// The main bar over a little world, and a button for everything that can lie over it. The world stands still until all
/// windows are closed; then those come up that wait for the player. Escape asks whether to quit.
/// "--open Rewards" presses a button, "--language German" chooses a language.
/// </summary>
internal sealed class WindowsPage : Component
{
    private static readonly string[] Prizes =
        ["resources/real", "resources/energy", "resources/coin", "resources/exp", "craft_items/m3/bomb", "resources/one_life", "resources/money", "resources/real"];

    internal static readonly Dictionary<string, Action> Kinds = new()
    {
        ["Message"] = static () => Open(StateMessage.Create("buy", "mobile.reallywanttobuyitem", null)),
        ["Question"] = static () => Open(ConfirmPurchase.Create("craft_items/grandfather/plank", 2, 160, null)),
        ["Error"] = static () => Open(NotEnoughCrystals.Create(null)),
        ["No internet"] = static () => Open(NoInternet.Create(null, "error.no_connection_message", "error.no_connection_title")),
        ["Name"] = static () => Open(new Match3EnterName()),
        ["Thing"] = static () => ShowTemplate("ui/item-info", new CrystalInfo()),
        ["Received"] = static () => ShowTemplate("ui/item-received", new CrystalReceived()),
        ["New look"] = static () => Open(Reskin.Create()),
        ["Rewards"] = static () => Open(RewardItemList.Create(Rewards(3), static () => { })),
        ["Many rewards"] = static () => Open(RewardItemList.Create(Rewards(8), static () => { }, "12 500")),
        ["Yes or no"] = static () =>
        {
            var window = Assets.Get<SceneObject>("gallery/yes-or-no")!.Copy(InterfaceController.Instance.WindowCanvas!.Owner).Add<YesOrNo>();
            window.Init(ConfirmExit.Create(null));
            window.Show();
        },
        ["Three at once"] = static () =>
        {
            Kinds!["Message"]();
            Kinds["Error"]();
            Kinds["Question"]();
        },
        ["Waiting ones"] = LetSomeWait,
        ["Friends and games"] = static () =>
        {
            InterfaceController.Instance.ShowUIButton(SocialFBWithRewardButton.Create(), isShow: true);
            InterfaceController.Instance.ShowUIButton(SocialGooglePlayButton.Create(), isShow: true);
        },
    };

    /// <summary>With what no player ever sees.</summary>
    private static readonly Dictionary<string, Action> Buttons = new(Kinds) { ["Check templates"] = CheckTemplates };

    public static void Fill(Game game)
    {
        GameServices.Start();
        Localization.Instance.SetLanguage(Option("--language") ?? "English");
        var world = Assets.Get<SceneObject>("gallery/world")!.Copy();
        world.Add<WindowsPage>();
        GameInterface.Start();
        WindowButtons.Show(Buttons);
    }

    protected override void OnStart()
    {
        Speak(new Vector3(0, 2.5f, 0), "error.no_connection_message");
        Speak(new Vector3(-30, 1, 0), "mobile.error.slowconnection");
        InterfaceController.CreateBubble(Bubbles.TimerBubble.Create(Kernova.Utils.SynchronousDateTime.UtcNowTimeStamp + 1800))?.ShowOnObject(Place(new Vector3(5, 0.6f, 0)));
        InterfaceController.CreateBubble(Bubbles.TipBubble.Create(default, new TokenLibObject("gift", ""), "buy", 0, 0, "common"))?.ShowOnObject(Place(new Vector3(-4.6f, -0.4f, 0)));
        if (Option("--open") is { } name)
            Buttons.Named(name)();
    }

    protected override void OnFrame()
    {
        if (Input.WasPressed(Key.Space))
            InterfaceController.Instance.ShowMainUI(!InterfaceController.Instance.IsMainUIActive, force: true);
    }

    private static string? Option(string name) => CommandLine.Value(name);

    private static void Open(AbstractSetup setup) => InterfaceController.Instance.ShowWindow(setup);

    private static List<TokenReward> Rewards(int count) => [.. Prizes.Take(count).Select(static (item, i) => new TokenReward(item, i * 5 + 1))];

    /// <summary>Windows that others will derive: here they stand for themselves.</summary>
    private static void ShowTemplate(string template, AbstractSetup setup)
    {
        var window = Assets.Get<SceneObject>(template)!.Copy(InterfaceController.Instance.WindowCanvas!.Owner).Get<UIBaseElement>()!;
        window.Init(setup);
        window.Show();
    }

    /// <summary>Pictures without one are no faults as long as the window fills them before it shows.</summary>
    private static void CheckTemplates()
    {
        var all = new SceneObject("Templates").Add<UIPrefabsCollection>();
        foreach (string key in UIPrefabsCheck.GatherAllSetups(isFallback: false, out _))
            all.Add(new UIPrefabInfo(key, Assets.Get<SceneObject>(UILoader.UI_PATH + key)));
        var found = all.ValidateWindowPrefabs().Distinct().ToList();
        Console.WriteLine($"{found.Count} of {all.Count} windows to look at: {string.Join(", ", found)}");
        // They have been switched off, and windows are made from them.
        foreach (var info in all)
            info.Prefab?.Active = true;
        all.Owner.Destroy();
    }

    /// <summary>Two offers have begun and a gift has come: each check shows what its rules allow.</summary>
    private static void LetSomeWait()
    {
        var waiting = UIAutoShowWindowsController.Instance;
        waiting.SetStep(AutoShowStep.RewardMessages, static () =>
        {
            UIAutoShowWindowsController.Instance.SetStep(AutoShowStep.RewardMessages, static () => false);
            Kinds["Rewards"]();
            return true;
        });
        waiting.OnStartOffer(Kinds["Question"]);
        waiting.OnStartOffer(Kinds["Error"]);
        waiting.ProcessAutoShowingWindows();
    }

    /// <summary>The second one stands outside the picture, so its bubble keeps to the edge.</summary>
    private void Speak(Vector3 position, string text) => InterfaceController.CreateBubble(Bubbles.TalkBubble.Create(new Speaker(Place(position)), text, 600));

    /// <summary>One cell of this world is a unit, but bubbles count in those of a place.</summary>
    private SceneObject Place(Vector3 position) => new("Speaker", Owner) { LocalPosition = position, LocalScale = new Vector3(1 / 74f) };

    private sealed record Speaker(SceneObject SceneObject) : ISpeaker
    {
        public Vector3 GetBubblePosition() => SceneObject.Position;
    }

    private sealed class CrystalInfo() : AbstractItemInfo(new TokenLibObject("crystal", ""), 3, null)
    {
        public override string WindowTitle => Localization.String("buy");

        public override string TopDescription => Localization.String("mobile.window.reward.received.title");

        public override string BottomDescription => Localization.String("mobile.reallywanttobuyitem");
    }

    private sealed class CrystalReceived : ItemReceived
    {
        public CrystalReceived() : base(null) => Icon = new TokenLibObject("gift", "");

        public override string WindowTitle => Localization.String("mobile.window.reward.received.title");

        public override string TopDescription => Localization.String("buy");

        public override string BottomDescription => Localization.String("mobile.reallywanttobuyitem");
    }
}
