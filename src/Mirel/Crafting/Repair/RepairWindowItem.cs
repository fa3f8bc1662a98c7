using KontagentCustomEvents;
using UI.Setup.Choice;
using UI.Setup.Error;

namespace Mirel.Crafting;

/// <summary>One thing that a repair needs.</summary>
public sealed class RepairWindowItem : ComplexCraftItemElementBase
{
    public TokenStateItemNeeded? TokenNeeded { get; private set; }

    /// <param name="isMainChoice">Nothing before it is left to be done.</param>
    public void SetObject(TokenStateItemNeeded needed, bool isMainChoice)
    {
        SetMainChoice(isMainChoice);
        TokenNeeded = needed;
        SetObject(needed.Item, needed.Value, needed.M3Level);
    }

    protected override void BuyHandler()
    {
        int price = PriceToInt;
        int shortage = price - PortfolioManager.Instance.CrystalsCount;
        if (shortage > 0)
        {
            InterfaceController.Instance.ShowWindow(NotEnoughCrystalsToBuy.Create(() => GoToBank(shortage)));
            return;
        }
        int count = ItemLack;
        InterfaceController.Instance.ShowWindow(ConfirmPurchase.Create(ItemName, count, price, isSure =>
        {
            if (isSure)
                Buy(count, price);
        }));
    }

    /// <summary>The bank lies over the repair: once it closes, or when it can't open, the player is back here.</summary>
    private void GoToBank(int shortage)
    {
        if (InterfaceNeighbours.Bank.IsOpen)
            InterfaceNeighbours.Bank.ExecuteShortage(new PaymentSource(CurrentObjectName, null, $"{UI.Drop.Drops.GetResourceType(ItemName)}", ItemName), shortage);
    }

    private void Buy(int count, int price)
    {
        // Another answer may have come first.
        if (count != ItemLack || PortfolioManager.Instance.PurchaseForCrystals(ItemName, count, price, showRewardWindow: false) is not { } spent)
            return;
        new TrackInventoryReceiveBuyCommand(ItemName, count, spent, CurrentObjectName, subSource: null).Execute();
        new TrackSpendCurrencyCommand(spent, new PaymentSource(CurrentObjectName, "BROKEN", SubSubject: ItemName)).Execute();
        (SectionController as SectionRepair)?.AddPay(price);
        // The player may have left the window before the question.
        if (this.IsAlive())
            SectionController?.UpdateSection();
    }
}
