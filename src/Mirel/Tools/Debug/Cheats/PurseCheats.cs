using UI;

namespace Mirel.Debuggers;

/// <summary>Crystals as if they had been bought.</summary>
public sealed class CheatShowMeTheCrystals : CheatsButton
{
    [Authored] private int _count = 1000;

    public override void Function()
    {
        PortfolioManager.Instance.AddItemWithDrop(PortfolioManager.RESOURCES_CRYSTAL, _count, ItemTypeEnum.BUY);
        UIBankPanelController.Instance.ChargeCrystalsCountToActual();
    }
}

/// <summary>No crystals and no coins.</summary>
public sealed class CheatCrystalsNull : CheatsButton
{
    public override void Function()
    {
        PortfolioManager.Instance.Crystals.SetToZero();
        PortfolioManager.Instance.Coins.SetToZero();
    }
}

/// <summary>A life that a friend might have sent.</summary>
public sealed class CheatAddLife : CheatsButton
{
    public override void Function() => Viral.ViralModel.Instance.SendLiveByCheatPanel();
}

/// <summary>Whether the player has ever bought something.</summary>
public sealed class CheatChangePayerStatus : CheatsButton
{
    public override void Function()
    {
        SaveFacade.UserInfo.HasPurchases = !SaveFacade.UserInfo.HasPurchases;
        Refresh();
    }

    protected override void Refresh() => Label = SaveFacade.UserInfo.HasPurchases ? "Reset payer status" : "Set payer status";
}

/// <summary>Whether the bank delivers at once, or asks the store first.</summary>
public sealed class CheatChangeBankPaymentsMode : CheatsButton
{
    public override void Function()
    {
        BankPurchase.IsLocalPayments = !BankPurchase.IsLocalPayments;
        Refresh();
    }

    protected override void Refresh() => Label = "Payments= " + (BankPurchase.IsLocalPayments ? "Local" : "Store");
}
