namespace Mirel.Crafting;

/// <summary>A thing that the player needs, how many there are, and a mark once it is enough. It can also be a level that has to be won.</summary>
public abstract class AbstractCraftElement : PanelWithButtons
{
    [Authored] protected SceneObject OkGreenObject { get; set; }

    /// <summary>Lies behind it while something is missing.</summary>
    [Authored] protected SceneObject? ItemBack { get; set; }

    [Authored] protected Text CounterText { get; set; }

    [Authored] protected Text? NotEnoughCounterText { get; set; }

    [Authored] protected Image Icon { get; set; }

    /// <summary>Stands for a level.</summary>
    [Authored] protected Sprite? LevelIcon { get; set; }

    /// <summary>Its record; null for a level.</summary>
    protected JConfigResource? ItemObject { get; private set; }

    protected string ItemName { get; private set; } = "";

    protected int ItemNeed { get; private set; }

    protected string M3Level { get; private set; } = "";

    /// <summary>It stands for something.</summary>
    public bool IsActive
    {
        get;
        set
        {
            field = value;
            Owner.Active = value;
        }
    }

    public int ItemHave => PortfolioManager.Instance.ItemsCount(ItemName);

    public int ItemLack => Math.Max(0, ItemNeed - ItemHave);

    public bool DoWeHaveEnoughItems => ItemHave >= ItemNeed;

    public bool IsEnchanted => M3Level.Length == 0 || SaveFacade.Match3.IsLevelCompleted(M3Level);

    protected void SetObject(string? item, int count, string? level)
    {
        (ItemName, ItemNeed, M3Level) = (item ?? "", count, level ?? "");
        ItemObject = JConfigResource.Find(item);
        if (ItemObject?.Lib?.Icon is { } icon)
        {
            ImageLoader.Instance.SetSpriteToImage(Icon, icon);
            CounterText.Value = $"{ItemHave}/{ItemNeed}";
        }
        else if (ItemName.Length == 0 && M3Level.Length > 0)
        {
            ImageLoader.SetSprite(Icon, LevelIcon);
            CounterText.Value = Localization.String("level_#").Replace("#", M3Level, StringComparison.Ordinal);
        }
        else
        {
            Log.Error(this, "Craft object not found:", item);
            return;
        }
        ProcessNotEnough();
        ProcessUI();
    }

    /// <summary>Shows what the player can do about it.</summary>
    protected abstract void ProcessUI();

    private void ProcessNotEnough()
    {
        if (NotEnoughCounterText.Alive() is not { } lacking)
            return;
        bool isEnough = DoWeHaveEnoughItems && IsEnchanted;
        lacking.Value = CounterText.Value;
        (CounterText.Owner.Active, lacking.Owner.Active) = (isEnough, !isEnough);
    }
}
