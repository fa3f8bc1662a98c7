using GameCommands.KontagentCustomEvents;
using UI;
using UI.Setup.Craft;
using UI.Setup.Repair;

namespace Mirel.Crafting;

/// <summary>A needed thing with the ways to get it: buying, the shop, the cauldron, or a level that enchants it.</summary>
public abstract class ComplexCraftItemElementBase : AbstractCraftElement
{
    [Authored] private UIButtonHolder _blueButtonHolder;
    [Authored] private UIButtonHolder _greenButtonHolder;

    /// <summary>These two stand alone.</summary>
    [Authored] private UIButtonHolder _blueButtonCenteredHolder;
    [Authored] private UIButtonHolder _greenButtonCenteredHolder;

    /// <summary>Its picture asks where to find what is missing.</summary>
    [Authored] private Button _askButton;

    /// <summary>Shows in its place where nothing is needed.</summary>
    [Authored] private SceneObject? _nothing;

    /// <summary>Templates of the button that calls for something to be done: one of them stands out.</summary>
    [Authored] private SceneObject? _mainButton;
    [Authored] private SceneObject? _otherButton;

    private bool _isMainChoice = true;

    public enum ButtonTypeEnum
    {
        HiddenType = 0,
        DirectBuyType = 1,
        CraftType = 2,
        ShopType = 3,
        EnchanceType = 6,
    }

    /// <summary>It says that nothing is needed.</summary>
    public bool IsNothing
    {
        get;
        set
        {
            field = value;
            _nothing.Alive()?.Active = value;
            Icon.Owner.Active = !value;
            if (value)
                Empty();
            Owner.Active = !value;
        }
    }

    /// <summary>The window that it stands in.</summary>
    public IViralSectionController? SectionController { get; set; }

    /// <summary>Kind of the object that the window is about.</summary>
    public string CurrentObjectName { get; set; } = "";

    /// <summary>The player can make it, or win its level.</summary>
    public bool IsCallingForAction { get; private set; }

    /// <summary>Of what is missing, in crystals; 0 when it can't be bought.</summary>
    public float Price => GetPrice(ItemLack);

    public int PriceToInt => Price.RoundToInt1But0();

    /// <summary>Of all that is needed.</summary>
    public float StartPrice => GetPrice(ItemNeed);

    private bool HasMultiplePrices => SectionController?.GetBundledPrices().HasMultiplePrices(ItemName) == true;

    private bool HasSingleBundledPrice => SectionController?.GetBundledPrices().HasSinglePrice(ItemName) == true;

    private bool HasDynamicPrice => SectionController is { IsNeedUseDynamicPrices: true } section && section.ItemHasDynamicPrice(ItemName);

    /// <summary>The price of the smallest pack that is large enough, for as many as are wanted; else of the largest.</summary>
    public float GetPrice(int count)
    {
        if (ItemName.Length == 0 || count <= 0 || SectionController is not { } section)
            return 0;
        if (HasDynamicPrice && section.GetDynamicPrices()!.TryGetPrices(ItemName, out var dynamicPrice))
            return dynamicPrice.Calculate(count);
        if (!section.GetBundledPrices().TryGetPrices(ItemName, out var packs) || packs.Count == 0)
            return 0;
        var best = packs.Where(pack => pack.Count >= count).MinBy(static pack => pack.Count) ?? packs.MaxBy(static pack => pack.Count)!;
        return (float)count * best.Value / Math.Max(best.Count, 1);
    }

    /// <summary>Bound to its picture. What is missing leads to its recipe, or to where it lies.</summary>
    public void Ask()
    {
        if (ItemObject is { CanBeCrafted: true })
            CraftHandler();
        else
            MissingThing.ShowWay(ItemName, () => (SectionController as RepairSectionBase)?.OnCloseButtonPressed());
    }

    protected override void ProcessUI()
    {
        if (SectionController is null)
        {
            Log.Error(this, "SectionController is null for " + Owner.Path);
            return;
        }
        bool isEnough = DoWeHaveEnoughItems;
        ToggleGameObject(OkGreenObject, isEnough && IsEnchanted);
        ToggleGameObject(ItemBack, !isEnough || !IsEnchanted);
        _askButton.Interactable = !isEnough && ItemObject is not null;
        var (blue, green) = isEnough
            ? (ButtonTypeEnum.HiddenType, IsEnchanted ? ButtonTypeEnum.HiddenType : ButtonTypeEnum.EnchanceType)
            : FindWaysToGet();
        IsCallingForAction = green != ButtonTypeEnum.HiddenType;
        bool isPair = blue != ButtonTypeEnum.HiddenType && green != ButtonTypeEnum.HiddenType;
        SetUp(_blueButtonHolder, isPair ? blue : ButtonTypeEnum.HiddenType);
        SetUp(_greenButtonHolder, isPair ? green : ButtonTypeEnum.HiddenType);
        SetUp(_blueButtonCenteredHolder, isPair ? ButtonTypeEnum.HiddenType : blue);
        SetUp(_greenButtonCenteredHolder, isPair ? ButtonTypeEnum.HiddenType : green);
    }

    /// <summary>Of all that the player can do for a repair, only the first thing stands out.</summary>
    protected void SetMainChoice(bool isMain)
    {
        if (_isMainChoice == isMain)
            return;
        _isMainChoice = isMain;
        _greenButtonHolder.ReplaceElement(isMain ? _mainButton : _otherButton);
        _greenButtonCenteredHolder.ReplaceElement(isMain ? _mainButton : _otherButton);
    }

    private void Empty()
    {
        CounterText.Value = "";
        ToggleGameObject(OkGreenObject, false);
        ToggleGameObject(ItemBack, false);
        foreach (var button in (UIButtonHolder[])[_blueButtonHolder, _greenButtonHolder, _blueButtonCenteredHolder, _greenButtonCenteredHolder])
            button.SetActive(false);
    }

    /// <summary>Buys what is missing.</summary>
    protected abstract void BuyHandler();

    private (ButtonTypeEnum Blue, ButtonTypeEnum Green) FindWaysToGet()
    {
        if (ItemObject?.Condition is null)
        {
            var onlyWay = HasMultiplePrices ? ButtonTypeEnum.ShopType
                : PriceToInt > 0 ? ButtonTypeEnum.DirectBuyType
                : ButtonTypeEnum.HiddenType;
            return (onlyWay, ButtonTypeEnum.HiddenType);
        }
        var blue = HasDynamicPrice || HasSingleBundledPrice ? ButtonTypeEnum.DirectBuyType
            : HasMultiplePrices || ItemObject.CanBePurchased ? ButtonTypeEnum.ShopType
            : ButtonTypeEnum.HiddenType;
        return (blue, ItemObject.CanBeCrafted ? ButtonTypeEnum.CraftType : ButtonTypeEnum.HiddenType);
    }

    private void SetUp(UIButtonHolder holder, ButtonTypeEnum type)
    {
        holder.SetActive(type != ButtonTypeEnum.HiddenType);
        if (type == ButtonTypeEnum.HiddenType || holder.GetOrInstantiate() is not { } button)
            return;
        switch (type)
        {
            case ButtonTypeEnum.DirectBuyType:
                button.InitWith(BuyHandler, "");
                button.SetIconAndCount(PriceToInt, withDescription: false, iconIndex: 0);
                break;
            case ButtonTypeEnum.CraftType:
                button.InitWith(CraftHandler, Localization.String("mobile.button.hard.craft.title"));
                break;
            case ButtonTypeEnum.ShopType:
                button.InitWith(GoToShopHandler, Localization.String("mobile.complexcraft.shoplabel"));
                break;
            case ButtonTypeEnum.EnchanceType:
                button.InitWith(EnchanceHandler, Localization.String("match3.craft.enchance"));
                break;
        }
    }

    /// <summary>The window makes room for the level, or for the next one on the way there, and comes back after it, however it ends.</summary>
    private void EnchanceHandler()
    {
        var comeBack = LeaveRepair();
        string level = M3LevelController.GetNextOnWayTo(M3Level);
        var source = new TrackParams(Match3LevelSource.Enchance, ObjectScene.GetCurrentLocationName());
        StartMatch3Command.Execute(new M3Level(level, level, source, _ => comeBack()) { Dropped = comeBack });
    }

    private void GoToShopHandler()
    {
        SignalsContext.Dispatch(EventEnum.CraftPackPurchaseOpened);
        SignalsContext.Dispatch(EventEnum.CraftPackPurchaseItemRequested, ItemName);
        if (HasMultiplePrices)
            CraftingNeighbours.Packs.Open(ItemName);
    }

    /// <summary>The window makes room for the cauldron, and comes back when something was made. Else the player goes to fetch what is missing.</summary>
    private void CraftHandler()
    {
        if (!UICauldronController.Instance.IsAvailable)
        {
            InterfaceController.Instance.ShowWindow(new CauldronCold());
            return;
        }
        SaveFacade.UserInfo.PreferCraftableItem = ItemName;
        new TrackCauldronsWindowCommand(TrackCauldronsWindowCommand.TypeAction.auto_open).Execute();
        // The cauldron's window closes after each thing, also where two are needed.
        bool isAnythingMade = false;
        SignalsContext.GetEventSignalByEvent(nameof(EventEnum.CraftingFinished)).AddOnce((_, _, _, _) => isAnythingMade = true);
        var (setup, comeBack) = (Repair.LastSetup, LeaveRepair());
        LocationNeighbours.Crafting.ShowAnimated(() =>
        {
            if (isAnythingMade)
                comeBack();
            else
                setup?.OnLeave();
        });
    }

    /// <returns>Opens the window again, unless the object has gone on without it.</returns>
    private static Action LeaveRepair()
    {
        var setup = Repair.LastSetup;
        InterfaceController.Instance.CloseWindow<Repair>();
        return () => setup?.Open();
    }
}
