using System.Globalization;
using KontagentCustomEvents;
using UI.Setup.Error;
using UI.Setup.Repair;
using TimeFormat = Kernova.Localizations.StringFormatter.TimeFormat;

namespace Mirel.Crafting;

/// <summary>The window of a repair. What is missing can be bought one by one, or all at once, at times at a discount.</summary>
public sealed class SectionRepair : RepairSectionBase
{
    [Authored] private UIButtonHolder _buyAllButtonHolder;
    [Authored] private SceneObject _timer;
    [Authored] private Text _timerText;

    /// <summary>Makes room for the offer.</summary>
    [Authored] private Area _iconHolder;
    [Authored] private Vector2 _offerIconHolderOffset;

    /// <summary>The object becomes larger where few things are needed.</summary>
    [Authored] private float _growthForFreeRow;
    [Authored] private float _dropForFreeRow;

    /// <summary>All that shows only with a discount.</summary>
    [Authored] private List<SceneObject> _offerBlock = [];
    [Authored] private Button _offerBuyAllButton;
    [Authored] private Text _offerDiscountText;
    [Authored] private Text _offerDiscountValue;
    [Authored] private Text _offerTimerText;
    [Authored] private Text _offerTimeLeft;

    /// <summary>Only for a sale that is remembered: the next one of all others lasts as long again.</summary>
    [Authored] private SceneObject _offerClock;
    [Authored] private Text _offerBuyAllButtonText;
    [Authored] private Text _offerBuyAllOldValueText;
    [Authored] private Text _offerBuyAllNewValueText;

    private RepairDiscount _discount = null!;

    /// <summary>For all that is missing and can be bought.</summary>
    private int _buyAllCost;
    private int _buyAllOldCost;

    /// <summary>Something is missing that can't be bought.</summary>
    private bool _isQuestItemsPresent;
    private bool _isActiveOffer;
    private int _shownSeconds;

    /// <summary>What the repair itself takes: it is paid together with what is missing.</summary>
    private int OwnCrystals => Setup.ItemNeededList.Where(static needed => needed.Item == PortfolioManager.RESOURCES_CRYSTAL).Sum(static needed => needed.Value);

    public override void InitWith(Repair? setup)
    {
        if (setup is not null)
            _discount = new RepairDiscount(setup.Config.Self ?? "", setup.Config.Type == TypeEnum.MACHINE, setup.isDiscountActive);
        base.InitWith(setup);
    }

    public void AddPay(int crystals) => _discount.AddPay(crystals);

    public override void UpdateSection()
    {
        base.UpdateSection();
        CalcBuyAllData();
        if (_discount.Data.Discount > 0)
            SetupOfferBuyAll();
        else
            SetupSimpleBuyAll();
        int time = Setup.Script.Time;
        _timer.Active = time != 0;
        _timerText.Value = StringFormatter.GetFormattedTime(time, TimeFormat.VeryCompactLocalizedTimeTwoDays);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _offerBuyAllButton.Click.Clear();
        _offerBuyAllButton.Click.Add(BuyAndRepair);
    }

    protected override void OnFrame()
    {
        if (_isActiveOffer)
            UpdateOfferTimer();
    }

    protected override void OnPaid() => _discount.Complete();

    private void CalcBuyAllData()
    {
        (float startCost, float missingCost, _isQuestItemsPresent) = (0, 0, false);
        foreach (var row in Rows)
        {
            startCost += row.StartPrice;
            if (row.DoWeHaveEnoughItems)
                _isQuestItemsPresent |= !row.IsEnchanted;
            else if (row.PriceToInt < 1)
                _isQuestItemsPresent |= row.TokenNeeded?.Item != PortfolioManager.RESOURCES_CRYSTAL;
            else
                missingCost += row.Price;
        }
        _buyAllOldCost = missingCost.FloorToInt1But0();
        _buyAllCost = _discount.Apply(startCost, missingCost);
    }

    private void SetupSimpleBuyAll()
    {
        _isActiveOffer = false;
        _offerBlock.ForEach(static part => part.Active = false);
        // Where nothing is needed, words say so in place of two rows.
        PlaceIcon(Vector2.Zero, freeRows: Rows.Any() ? ItemList.Count - Rows.Count() : 1);
        string title = Setup.Script.Title is { Length: > 0 } key ? key : "custom.159";
        // Missing crystals alone lead to the bank, too.
        bool isBuying = _buyAllCost > 0 || !HasAll && !_isQuestItemsPresent;
        _buyAllButtonHolder.SetActive(isBuying);
        RepairButtonHolder.SetActive(!isBuying);
        if (isBuying && _buyAllButtonHolder.GetOrInstantiate() is { } buyAll)
        {
            buyAll.InitWith(BuyAndRepair, Localization.String("mobile.repairfor"));
            buyAll.SetIconAndCount(_buyAllCost + OwnCrystals, withDescription: true, iconIndex: 0);
        }
        else if (RepairButtonHolder.GetOrInstantiate() is { } repair)
        {
            repair.InitWith(PayAndFinish, Localization.String(title));
            repair.Interactable = !_isQuestItemsPresent;
        }
    }

    private void SetupOfferBuyAll()
    {
        _isActiveOffer = true;
        _offerBlock.ForEach(static part => part.Active = true);
        PlaceIcon(_offerIconHolderOffset, freeRows: 0);
        _buyAllButtonHolder.SetActive(false);
        RepairButtonHolder.SetActive(false);
        _offerDiscountText.Value = $"{Localization.String("mobile.craftwindow.sale.title")} - {_discount.Percent}%";
        _offerDiscountValue.Value = $"-{_discount.Percent}%";
        _offerClock.Active = _discount.IsRemembered;
        _offerTimerText.Value = Localization.String("mobile.repair.left");
        _offerBuyAllButtonText.Value = Localization.String("mobile.repairfor");
        _offerBuyAllOldValueText.Value = PriceText.Of(_buyAllOldCost + OwnCrystals);
        _offerBuyAllNewValueText.Value = PriceText.Of(_buyAllCost + OwnCrystals);
        _shownSeconds = 0;
        UpdateOfferTimer();
    }

    private void PlaceIcon(Vector2 offset, int freeRows)
    {
        float scale = 1 + (freeRows * _growthForFreeRow);
        _iconHolder.AnchoredPosition = offset - new Vector2(0, freeRows * _dropForFreeRow);
        _iconHolder.Owner.LocalScale = new Vector3(scale, scale, 1);
    }

    private void UpdateOfferTimer()
    {
        if (!_discount.IsRunning)
        {
            _discount.End();
            _buyAllCost = _buyAllOldCost;
            SetupSimpleBuyAll();
            return;
        }
        int left = _discount.SecondsLeft;
        if (left == _shownSeconds)
            return;
        _shownSeconds = left;
        _offerTimeLeft.Value = StringFormatter.GetFormattedTime(left, TimeFormat.VeryCompactLocalizedTimeTwoDays);
    }

    private void BuyAndRepair()
    {
        int cost = _buyAllCost;
        int shortage = cost + OwnCrystals - PortfolioManager.Instance.CrystalsCount;
        if (shortage > 0)
        {
            var source = new PaymentSource(ObjectName, null, _discount.Subject, _discount.Data.Discount.ToString(CultureInfo.InvariantCulture));
            InterfaceController.Instance.ShowWindow(NotEnoughCrystals.Create(() => InterfaceNeighbours.Bank.ExecuteShortage(source, shortage)));
            return;
        }
        InterfaceController.Instance.ShowWindow(BuyAllConfirm.Create(_isQuestItemsPresent, isSure =>
        {
            // The player may have left the window before the question.
            if (isSure && !IsDestroyed && cost == _buyAllCost)
                BuyEverything();
        }));
    }

    private void BuyEverything() => SaveFacade.Instance.KeepTogether(() =>
    {
        if (_buyAllCost < 1 || PortfolioManager.Instance.Spend(ECurrency.Crystals, _buyAllCost) is not { } spend)
            return;
        _discount.AddPay(_buyAllCost);
        _discount.ReportSpent(_buyAllCost);
        new TrackSpendCurrencyCommand(spend, new PaymentSource(ObjectName, Setup.CurrentState, _discount.Subject, _discount.Data.Discount.ToString(CultureInfo.InvariantCulture))).Execute();
        Stats.Increment(StatParam.buy_all, 1);
        RepairWindowItem[] bought = [.. Rows.Where(static row => row is { DoWeHaveEnoughItems: false, PriceToInt: >= 1 })];
        int rest = bought.Sum(static row => row.PriceToInt);
        foreach (var row in bought)
        {
            var (item, count, price) = (row.TokenNeeded!.Item!, row.ItemLack, row.PriceToInt);
            // Each thing remembers its share of what was paid, also in a sale.
            var part = spend.Substract(ECurrency.Crystals, price * spend.Count / rest)!;
            rest -= price;
            PortfolioManager.Instance.AddItemWithoutDrop(item, count, ItemTypeEnum.BUY, part);
            new TrackInventoryReceiveBuyCommand(item, count, part, ObjectName, subSource: null).Execute();
        }
        if (HasAll)
            PayAndFinish();
        else
            UpdateSection();
    });
}
