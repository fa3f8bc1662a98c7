using KontagentCustomEvents;

namespace Mirel.Shop;

/// <param name="balance">Crystals as the player came.</param>
public sealed class TrackOpenBankCommand(BankOpeningReason type, int balance) : TrackBankBaseCommand("open", $"{type}")
{
    protected override int Balance => balance;
}

/// <param name="postpay">The player has bought something.</param>
public sealed class TrackCloseBankCommand(bool postpay) : TrackBankBaseCommand("close", postpay ? "postpay" : "voluntarily");

public sealed class TrackInvoiceBankCommand(TrackInvoiceBankCommand.ActionType action) : TrackBankBaseCommand($"{action}", "invoice")
{
    public enum ActionType
    {
        /// <summary>The player wants to buy.</summary>
        Accrual = 0,
        Reject = 1,
        Accept = 2,
    }
}
