using Kernova.UI.Setup;
using Mirel.Location.Config;

namespace UI.Setup.Repair;

/// <summary>What a state of an object costs, and what follows once it is paid.</summary>
public sealed class Repair : AbstractWindow, ISkippable
{
    private Repair(JConfigLocationObject config, string state, TokenStateScript script, JConfigRecipe recipe, Action onFinish, Action onLeave)
    {
        (Config, CurrentState, Script, OnFinish, OnLeave) = (config, state, script, onFinish, onLeave);
        (ItemNeededList, isDiscountActive) = (recipe.Components, recipe.isDiscountActive);
    }

    /// <summary>To open it again after something else has taken its place.</summary>
    public static Repair? LastSetup { get; private set; }

    public JConfigLocationObject Config { get; }

    public string CurrentState { get; }

    /// <summary>Entries without an item are levels that have to be won.</summary>
    public List<TokenStateItemNeeded> ItemNeededList { get; }

    public TokenStateScript Script { get; }

    /// <summary>All is paid.</summary>
    public Action OnFinish { get; }

    /// <summary>The player has closed it and paid nothing.</summary>
    public Action OnLeave { get; }

    /// <summary>Stands beside the window, where there is one.</summary>
    public LocationObject? Thing { get; set; }

    /// <summary>The object still waits for it.</summary>
    public Func<bool> IsAwaited { get; set; } = static () => true;

    /// <summary>What is missing can be had at a discount at times.</summary>
    public bool isDiscountActive { get; }

    /// <returns>Null, with a report, when there is no recipe for the state.</returns>
    public static Repair? Create(JConfigLocationObject config, string questline, Action onFinish, Action onLeave, string state, TokenStateScript script)
    {
        if (BalanceManager.Instance.GetRecipeAndTrack(questline, config.Self ?? "", state) is { } recipe)
            return LastSetup = new Repair(config, state, script, recipe, onFinish, onLeave);
        BugTrack.NotifyError(BugData.Get(typeof(Repair)).Add($"Recipe not found in balance for {config.Self} in state {state} in questline {questline}"));
        return null;
    }

    /// <summary>Also when the player is back from elsewhere. The object may have gone on without it.</summary>
    public void Open() => ObjectScene.WhenFree(() =>
    {
        if (!IsAwaited())
            return;
        LastSetup = this;
        InterfaceController.Instance.ShowWindow(this);
    });

    public void Skip() => OnFinish();
}

/// <summary>Asks before all that is missing is bought.</summary>
public sealed class BuyAllConfirm(Action<bool>? onChoice, string text) : AbstractChoiceWithString(onChoice, text)
{
    public override string WindowTitle => Localization.String("mobile.buyall");

    /// <param name="isQuestItemsPresent">Some of it can't be bought.</param>
    public static BuyAllConfirm Create(bool isQuestItemsPresent, Action<bool>? onChoice) =>
        new(onChoice, Localization.String(isQuestItemsPresent ? "mobile.button.buy.all.alert.window.description" : "mobile.buyallparts") + RecipeTexts.QuestionMark);
}
