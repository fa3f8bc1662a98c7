using System.Numerics;
using Kernova.Localizations;
using Kernova.UI;
using Kernova.Utils;
using Mirel.App;
using Mirel.Economy;
using UI;
using UI.Custom;
using Variants;

namespace Gallery;

/// <summary>
/// Every widget that windows are made of, live and in four languages: the flags switch. "--language German" starts with one,
/// "--page 3" on another page.
/// The page is the template gallery/widgets; here stands what its widgets do.
/// </summary>
internal sealed class WidgetsPage : Component
{
    private static readonly string[] Prizes = ["resources/real", "resources/energy", "resources/coin"];

    private const int PageCount = 3;

    private LayoutVariantsManager _variants = null!;
    private Slider _between = null!;

    public static void Fill(Game game)
    {
        GameServices.Start();
        string[] arguments = Environment.GetCommandLineArgs();
        Localization.Instance.SetLanguage(arguments.SkipWhile(static a => a != "--language").ElementAtOrDefault(1) ?? "English");
        GameInterface.Start();
        // Of the main bar only what the page has room for.
        InterfaceController.Instance.HideMainUI();
        UIBankPanelController.Instance.SetActiveInInterface(true, UIPanelState.None);
        Assets.Get<SceneObject>("gallery/widgets")!.Copy().Add<WidgetsPage>();
    }

    protected override void OnStart()
    {
        foreach (var holder in Owner.GetAllInChildren<UIButtonHolder>())
            holder.GetOrInstantiate();
        Part<UIPurchaseButtonHolder>("Price").SetPrice(new TokenPriceCurrency("resources/real", 120, TokenPriceCurrency.PriceType.resource));
        Part<UIButtonHolder>("Off").GetOrInstantiate()!.Interactable = false;
        Part<UITitleDecorHolder>("Curved").GetOrInstantiate();
        ShowLabels();
        int now = SynchronousDateTime.UtcNowTimeStamp;
        CountdownTimer.Init(Part<UITimerPanelHolder>("Calm").GetOrInstantiate()!, now + 200_000, 0, StringFormatter.TimeFormat.VeryCompactLocalizedTime);
        CountdownTimer.Init(Part<UITimerPanelHolder>("Late").GetOrInstantiate()!, now + 5_000, 0, StringFormatter.TimeFormat.Default);
        ShowRewards();
        (_variants, _between) = (Part<LayoutVariantsManager>("Variants"), Part<Slider>("Between"));
        _between.Changed.Add(value => _variants.SetVariableVariant(0, 1, value));
        _between.Value = 0.3f;
        Part<Button>("Fade").Click.Add(static () => ScreenFader.SetVisibility(true, 0.5f, static () => ScreenFader.SetVisibility(false, 0.5f)));
        Part<Button>("Switch").Click.Add(Part<SpriteSwapper>("Switch").SwapSprite);
        ShowOtherPages();
        foreach (var flag in Owner.Find("Languages")!.Children)
            flag.Get<Button>()!.Click.Add(() => Speak(flag.Name));
        Speak(Localization.Instance.Language!);
    }

    private void Speak(string language)
    {
        Localization.Instance.SetLanguage(language);
        Localization.Instance.LoadLocalizationIfNeed();
        Part<UIDynamicText>("Tale").SetDynamic(Localization.String("error.no_connection_message"));
    }

    protected override void OnFrame()
    {
        var (sin, cos) = MathF.SinCos((float)Time.RealNow * 2.4f);
        Owner.Find("Comet")!.Area!.AnchoredPosition = new Vector2(sin * 90, sin * cos * 120);
    }

    private void ShowOtherPages()
    {
        int page = int.Parse(CommandLine.Value("--page") ?? "1") - 1;
        Owner.Find("Third")!.Add<MoreWidgets>();
        var pages = Part<UIFoldController>("Pages");
        pages.ShowFolder(page);
        Part<Button>("Other").Click.Add(() => pages.ShowFolder(page = (page + 1) % PageCount));
        Part<UIDecoratedLabelHolder>("Sale").GetOrInstantiate()!.SetText("-50 %");
        Part<UIDecoratedCountHolder>("Prefixed").GetOrInstantiate()!.SetCount("15");
        Part<UICloseDecorHolder>("Close").GetOrInstantiate()!.AddListener(Game.Current.RequestQuit);
        Part<AnimatedCheckMarkHolder>("Check").GetOrInstantiate()!.Animate(null, 0.5f);
        Part<UIAnimatorPrefab>("Gift").GetOrInstantiate()!.Set("Pulse", true);
        Part<LevelUpWindowRewardItem>("Prize").Init(new TokenReward("resources/energy", 5));
        var locked = Part<ExtendedButton>("Locked");
        Part<LongTapDetector>("Locked").OnLongTap = () => locked.Interactable = false;
    }

    private void ShowLabels()
    {
        foreach (var color in (ReadOnlySpan<DecoratedLabelComponent.Color>)[DecoratedLabelComponent.Color.green, DecoratedLabelComponent.Color.blue, DecoratedLabelComponent.Color.violet])
        {
            var label = Assets.Get<SceneObject>("ui/label")!.Copy(Owner.Find("Labels")).Get<DecoratedLabelComponent>()!;
            label.SetSkin(color);
            label.SetText($"-{(int)color * 10} %");
        }
        var count = Assets.Get<SceneObject>("ui/count")!.Copy(Owner.Find("Labels")).Get<DecoratedCountComponent>()!;
        count.SetPrefix("x");
        count.SetCount("3");
    }

    private void ShowRewards()
    {
        var views = Prizes.Select(static item =>
        {
            var view = Assets.Get<SceneObject>("ui/reward")!.Copy();
            view.Get<IRewardView>()!.SetImageAndCount(new TokenReward(item, item.Length * 5), isNeedShowCount: true);
            return view.Area;
        });
        Part<CenteredUIItemsList>("Rewards").SetElements([.. views]);
    }

    private T Part<T>(string name) where T : Component => Owner.Find(name)!.Get<T>()!;
}
