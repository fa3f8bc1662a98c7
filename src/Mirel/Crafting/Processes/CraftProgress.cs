using UI.Setup;
using UI.Setup.Craft;

namespace Mirel.Crafting;

/// <summary>An object makes something. Once its time is over, the thing waits to be collected.</summary>
public sealed class CraftProgress(ICraftController controller, string sourceObjectPath) : BaseProgress(sourceObjectPath)
{
    /// <summary>The thing waits for the player.</summary>
    private const long Waiting = 0;

    /// <summary>With the recipe that was collected.</summary>
    public event Action<string>? Collected;

    /// <summary>Name of the recipe; empty when there is none.</summary>
    public string CraftItem { get; private set; } = "";

    /// <summary>The item that it gives; empty when nothing is being made.</summary>
    public string CraftResult { get; private set; } = "";

    /// <summary>Made, and not taken yet.</summary>
    public bool IsReady => !IsInProgress && CraftResult.Length > 0;

    /// <summary>From 0 to 100.</summary>
    public float Percent =>
        IsInProgress ? Math.Clamp(100 - 100f * (TimeEnd - SynchronousDateTime.UtcNow.Ticks) / TimeSpan.TicksPerSecond / Math.Max(TotalTime, 1), 0, 100) : 100;

    protected override string Subject => CraftItem;

    private JConfigRecipe? Recipe => BalanceManager.Instance.GetQuestLineRecipe(CraftItem, controller.GetQuestlineName());

    /// <returns>False, and nothing taken, when something is missing.</returns>
    public bool StartCrafting(JConfigRecipe recipe)
    {
        if (CraftResult.Length > 0 || !recipe.CanStartCrafting() || !PortfolioManager.Instance.StartCraftRecipe(recipe, SourceObjectPath))
            return false;
        (CraftItem, CraftResult) = (recipe.Self ?? "", recipe.Result ?? "");
        Run(recipe.Time);
        if (TotalTime > 0)
            NotificationManager.AddCraftNotification(new DateTime(TimeEnd, DateTimeKind.Utc), SourceObjectPath);
        return true;
    }

    public void Load(string craftItem, long craftEnd)
    {
        if (BalanceManager.Instance.GetQuestLineRecipe(craftItem, controller.GetQuestlineName()) is not { } recipe)
        {
            BugTrack.NotifyError(BugData.Get(this).Add($"Recipe not found name = {craftItem} questline = {controller.GetQuestlineName()}"));
            return;
        }
        (CraftItem, CraftResult) = (craftItem, recipe.Result ?? "");
        Resume(craftEnd, recipe.Time);
    }

    /// <summary>Gives the player what was made, once.</summary>
    public void CompleteCraft() => SaveFacade.Instance.KeepTogether(() =>
    {
        string item = CraftItem;
        try
        {
            if (Recipe is { } recipe)
                PortfolioManager.Instance.FinishCraftRecipe(recipe, SourceObjectPath);
        }
        catch (Exception e)
        {
            BugTrack.NotifyException(e, GetType(), $"CompleteCraft exception. MakerObject = {SourceObjectPath}CraftItem ={item}");
        }
        (TimeEnd, CraftItem, CraftResult) = (TokenCachedMachine.NoTime, "", "");
        Collected?.Invoke(item);
        SignalsContext.Dispatch(EventEnum.CraftingFinished, item);
    });

    protected override void FinishProgress()
    {
        TimeEnd = Waiting;
        base.FinishProgress();
    }

    protected override void SpeedProgress()
    {
        base.SpeedProgress();
        NotificationManager.RemoveCachedNotifications(SourceObjectPath);
        CompleteCraft();
    }

    protected override AbstractWindow CreateWindowSetup(Action<bool> onChoice) => CraftSpeedupConfirm.Create(SpeedUpPrice, onChoice);

    protected override void ShowProgressWindowInternal()
    {
        var resource = JConfigResource.Find(CraftResult);
        InterfaceController.Instance.ShowWindow(global::UI.Setup.Craft.CraftProgress.Create(resource?.Title, resource?.Lib?.Icon, this, SpeedUpPrice));
    }
}
