namespace Mirel.Economy;

/// <summary>
/// The features around the economy. Each puts its own answer in here; until then nobody answers, and nothing happens.
/// </summary>
public static class EconomyNeighbours
{
    public static IWorldDrops Drops { get; set; } = new Nobody();

    public static ICurrentPlace Place { get; set; } = new Nobody();

    public static IItemWatch Quests { get; set; } = new Nobody();

    public static IPurchaseNotice Purchases { get; set; } = new Nobody();

    public static IProductStore Products { get; set; } = new Nobody();

    public static ICraftBuffs Buffs { get; set; } = new Nobody();

    public static void Reset()
    {
        var nobody = new Nobody();
        (Drops, Place, Quests, Purchases, Products, Buffs) = (nobody, nobody, nobody, nobody, nobody, nobody);
    }

    private sealed class Nobody : IWorldDrops, ICurrentPlace, IItemWatch, IPurchaseNotice, IProductStore, ICraftBuffs;
}

/// <summary>Things that pop out in the world and fly to their counter. What they show has been credited before.</summary>
public interface IWorldDrops
{
    void Show(string item, int value) { }
}

/// <summary>Where the player is.</summary>
public interface ICurrentPlace
{
    bool IsInsideM3Level => false;

    /// <summary>Of the location on screen, without "quest_lines/"; null when there is none.</summary>
    string? QuestlineShortName => null;
}

/// <summary>Quests that wait for an item.</summary>
public interface IItemWatch
{
    /// <summary>What the player has to make in the cauldron next; null when no quest asks for anything.</summary>
    string? ItemToCraft => null;

    void CheckActiveQuestsWithScriptingHaveCondition(string item) { }
}

/// <summary>The window that shows what was bought.</summary>
public interface IPurchaseNotice
{
    void Show(List<TokenReward> items) { }
}

/// <summary>The store that sells for money.</summary>
public interface IProductStore
{
    string GetProductLocalizedPrice(string? product) => "";

    void BuyProduct(string? product) { }
}

/// <summary>Offers that shorten crafting.</summary>
public interface ICraftBuffs
{
    int CalculateTimer(int seconds) => seconds;
}
