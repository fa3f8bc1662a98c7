using KontagentCustomEvents;
using UI;
using UI.Setup.Repair;

namespace Mirel.Crafting;

/// <summary>Shows an object with what it needs, and takes it. All or nothing is paid, together with the start of the repair.</summary>
public abstract class RepairSectionBase : ViralSection<Repair>
{
    [Authored] private Image _mainIcon;

    private Action? _onLeave;

    /// <summary>The rows, in order.</summary>
    [Authored] protected List<RepairWindowItem> ItemList { get; private set; } = [];

    [Authored] protected UIButtonHolder RepairButtonHolder { get; private set; }

    protected Repair Setup { get; private set; } = null!;

    protected string ObjectName => Setup.Config.Self ?? "";

    protected IEnumerable<RepairWindowItem> Rows => ItemList.Where(static row => row.IsActive);

    protected bool HasAll => Rows.All(static row => row.DoWeHaveEnoughItems && row.IsEnchanted);

    public override void InitWith(Repair? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        (Setup, _onLeave) = (setup, setup.OnLeave);
    }

    public override void UpdateSection()
    {
        SetHeaderText(Localization.String(Setup.Config.Title));
        if ((Setup.Script.Icon ?? Setup.Config.Lib?.Icon) is { } icon)
            ImageLoader.Instance.SetSpriteToImage(_mainIcon, icon);
        ShowItems();
    }

    /// <summary>By the player's own hand: nothing was paid.</summary>
    public override void OnCloseButtonPressed()
    {
        if (IsAnimating || IsClosing)
            return;
        base.OnCloseButtonPressed();
        CameraController.Instance?.ReturnFromWindow();
        Once.Tell(ref _onLeave);
    }

    public override void Close()
    {
        CameraController.Instance?.ReturnFromWindow();
        base.Close();
    }

    protected override void OnShowSection() => UpdateSection();

    protected override void FitScreen()
    {
        base.FitScreen();
        ShowThing();
    }

    /// <summary>Takes what is needed and begins. A second press finds nothing more to pay for.</summary>
    protected void PayAndFinish()
    {
        if (_onLeave is null || !HasAll)
            return;
        _onLeave = null;
        SaveFacade.Instance.KeepTogether(() =>
        {
            foreach (var needed in Setup.ItemNeededList.Where(static needed => needed.Item.IsFilled()))
                Spend(needed);
            OnPaid();
            Setup.OnFinish();
        });
        Close();
    }

    protected virtual void OnPaid() { }

    /// <summary>The page lies at the right: the thing itself comes to stand beside it, or below it in a narrow window.</summary>
    private void ShowThing()
    {
        if (Setup.Thing is not { IsDestroyed: false } thing || Content.Area is not { } page)
            return;
        var screen = InterfaceCamera.ScreenSize;
        float beside = screen.X - page.Size.X * WindowGrowth.Wish + page.AnchoredPosition.X;
        float below = (screen.Y - page.Size.Y * WindowGrowth.Wish) / 2 + page.AnchoredPosition.Y;
        var free = beside >= below ? new Vector2(beside, screen.Y) : new Vector2(screen.X, below);
        CameraController.Instance?.ShowBesideWindow(thing.GetPictureBounds().Center, free / screen);
    }

    private void ShowItems()
    {
        var craftable = new Dictionary<string, int>();
        bool isNothingToDo = true;
        // The first row speaks for all.
        ItemList[0].IsNothing = Setup.ItemNeededList.Count == 0;
        for (int i = 0; i < ItemList.Count; i++)
        {
            var row = ItemList[i];
            row.IsActive = i < Setup.ItemNeededList.Count;
            if (!row.IsActive)
                continue;
            var needed = Setup.ItemNeededList[i];
            (row.SectionController, row.CurrentObjectName) = (this, ObjectName);
            row.SetObject(needed, isNothingToDo);
            isNothingToDo &= !row.IsCallingForAction;
            if (needed.Item is { } item && JConfigResource.Find(item) is { CanBeCrafted: true })
                craftable[item] = needed.Value;
        }
        SaveFacade.UserInfo.CraftableItems = craftable;
    }

    private void Spend(TokenStateItemNeeded needed)
    {
        string item = needed.Item!;
        string type = $"{Setup.Config.Type}";
        if (item == PortfolioManager.RESOURCES_CRYSTAL)
        {
            if (PortfolioManager.Instance.Spend(ECurrency.Crystals, needed.Value) is { } paid)
                new TrackSpendCurrencyCommand(paid, new PaymentSource(ObjectName, Subject: type, SubSubject: ObjectName)).Execute();
        }
        else if (PortfolioManager.Instance.RemoveItemFromInventory(needed) is { } spent)
        {
            new TrackInventorySpendCommand(spent, new PaymentSource(ObjectName, Setup.CurrentState, type, ObjectName)).Execute();
        }
    }
}
