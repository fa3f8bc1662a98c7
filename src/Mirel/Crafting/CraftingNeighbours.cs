using Mirel.Economy;

namespace Mirel.Crafting;

/// <summary>The features around crafting. Each puts its own answer in here; until then nobody answers, and nothing happens.</summary>
public static class CraftingNeighbours
{
    static CraftingNeighbours() => Reset();

    public static ICraftingReports Reports { get; set; }

    public static IPackShop Packs { get; set; }

    public static void Reset()
    {
        var nobody = new Nobody();
        (Reports, Packs) = (nobody, nobody);
    }

    private sealed class Nobody : ICraftingReports, IPackShop;
}

/// <summary>Sells things that come in packs of several sizes.</summary>
public interface IPackShop
{
    void Open(string item) { }
}

public enum DiscountEvent
{
    Receive = 0,
    Spend = 1,
    Timeout = 2,
}

/// <summary>What the game tells of its use. Sources and subjects are names of objects, states and items.</summary>
public interface ICraftingReports
{
    /// <summary>The player goes to the cauldron for a thing that a repair lacks.</summary>
    void CauldronWanted() { }

    void CurrencySpent(TokenCachedCurrency spent, string source, string? subSource, string? subject, string? subSubject) { }

    void ItemBought(string item, int count, TokenCachedCurrency? spent, string source) { }

    void ItemSpent(TokenInventoryItem spent, string source, string subSource, string subject) { }

    void ProcessSpedUp(TokenCachedCurrency? spent, string source, string subSource, int secondsLeft) { }

    /// <param name="cost">Without the discount.</param>
    void DiscountChanged(DiscountEvent evt, string source, TokenMonetizationPointData data, int cost, int paid) { }
}
