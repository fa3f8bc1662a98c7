namespace Mirel.Economy;

/// <summary>
/// The features around the economy. Each puts its own answer in here; until then nobody answers, and nothing happens.
/// </summary>
public static class EconomyNeighbours
{
    static EconomyNeighbours() => Reset();

    public static IWorldDrops Drops { get; set; }

    public static ICurrentPlace Place { get; set; }

    public static IItemWatch Quests { get; set; }

    public static IPurchaseNotice Purchases { get; set; }

    public static IProductStore Products { get; set; }

    public static ICraftBuffs Buffs { get; set; }

    public static IChestRequests Chests { get; set; }

    public static void Reset()
    {
        var nobody = new Nobody();
        (Drops, Place, Quests, Purchases, Products, Buffs) = (nobody, nobody, nobody, nobody, nobody, nobody);
        Chests = nobody;
    }

    private sealed class Nobody : IWorldDrops, ICurrentPlace, IItemWatch, IPurchaseNotice, IProductStore, ICraftBuffs, IChestRequests;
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

    /// <summary>Those of a questline, for reports.</summary>
    string GetActiveQuestNames(string questline) => "";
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

/// <summary>Chests that open for a film. They hear of it from <see cref="LiveOps.AdsVideoManager"/>, and their ids are its requests.</summary>
public interface IChestRequests
{
    bool IsChest(string requestId) => false;
}
