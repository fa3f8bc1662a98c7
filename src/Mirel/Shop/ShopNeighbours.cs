using Offers;
using UI.Setup.DailyBonusFromOffer;

namespace Mirel.Shop;

/// <summary>What the rules of the shop ask of its windows. Until they put their answer in here, nothing happens.</summary>
public static class ShopNeighbours
{
    static ShopNeighbours() => Reset();

    public static IShopWindows Windows { get; set; }

    public static void Reset()
    {
        Windows = new Nobody();
    }

    private sealed class Nobody : IShopWindows;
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

    /// <summary>A bought lot has brought a calendar: more comes day by day.</summary>
    void ShowBoughtCalendar(DailyOfferReceived calendar) { }

    /// <summary>The player wants to buy something again while its last purchase is still open.</summary>
    void ShowOpenPurchase() { }

    void ShowBoughtPack(List<TokenReward> items) { }

    void ShowBoughtAbility(TokenAbility ability) { }
}
