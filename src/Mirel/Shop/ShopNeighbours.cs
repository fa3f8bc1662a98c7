using Mirel.Economy;
using Offers;

namespace Mirel.Shop;

/// <summary>What the rules of the shop ask of windows and reports. Until a feature puts its answer in here, nothing happens.</summary>
public static class ShopNeighbours
{
    static ShopNeighbours() => Reset();

    public static IShopWindows Windows { get; set; }

    public static IShopReports Reports { get; set; }

    public static void Reset()
    {
        var nobody = new Nobody();
        (Windows, Reports) = (nobody, nobody);
    }

    private sealed class Nobody : IShopWindows, IShopReports;
}

/// <summary>Why the bank opens.</summary>
public enum BankOpeningReason
{
    /// <summary>An offer of the bank has begun.</summary>
    OfferAuto = 0,

    /// <summary>The player has too few crystals for something.</summary>
    Shortage = 1,

    /// <summary>The player wants to look.</summary>
    Voluntarily = 2,

    NoMoves = 3,
    NoLives = 4,
}

public interface IShopWindows
{
    void OpenBank(BankOpeningReason reason) { }

    /// <summary>The player has bought something there.</summary>
    void CloseBank() { }

    void ShowResourcePack(SaleOfferItem offer) { }

    void ShowAbility(AbilityOfferItem offer) { }

    /// <summary>Crystals alone fly to their counter; with things there is a window.</summary>
    void ShowBoughtLot(List<TokenReward> rewards) { }

    void ShowBoughtPack(List<TokenReward> items) { }

    void ShowBoughtAbility(TokenAbility ability) { }
}

public interface IShopReports
{
    void OfferReceived(IOffer offer) { }

    void OfferTimedOut(IOffer offer) { }

    /// <summary>Something was bought that the offer sells.</summary>
    /// <param name="crystals">Null when it brings none.</param>
    void OfferSpent(IOffer offer, TokenInApp product, int? crystals) { }

    /// <param name="offer">The one that makes it worth a look.</param>
    void BankOpened(BankOpeningReason reason, IOffer? offer) { }

    void BankClosed(bool hasBought) { }

    /// <summary>The player lacks crystals; the bank opens next.</summary>
    /// <param name="trackingData">Where that was.</param>
    void ShortOfCrystals(object? trackingData, int shortage) { }

    /// <summary>The player was given a lot of the bank.</summary>
    void BankLotReceived(TokenBankItem lot, int crystals, bool isGift) { }

    void PackReceived(JConfigResourcePack pack, IOffer offer) { }

    /// <param name="origin">"free", "advert" or "buy".</param>
    void ChestReceived(string chest, string origin, List<TokenReward> rewards) { }

    /// <summary>The player has paid, and has the goods.</summary>
    void InvoiceAccepted() { }

    /// <summary>The player has changed their mind.</summary>
    void InvoiceRejected() { }

    /// <summary>The store has been told that all is done.</summary>
    void RevenueReceived(string productId, int cents) { }
}
