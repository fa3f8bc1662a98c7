/*
 * Credits gifts, purchases and crafted things to the player. Most paths end in AddItem, which caps
 * the amount, tries the id as a resource, then as an inventory item, and shows the drop last.
 * AddItemToInventory skips the resource step, and AddBuyCrystals goes straight to Crystals.
 * Credits that belong together run inside KeepTogether, and those calls nest: a list wraps its
 * single items, and experience can bring level rewards that come back through AddItems.
 */
namespace Mirel.Economy;

public sealed partial class PortfolioManager
{
    /// <summary>
    /// Inside a match-3 level this holds for all items, elsewhere only for money.
    /// </summary>
    public static bool NeedSkipDropFor(string item) => EconomyNeighbours.Place.IsInsideM3Level || item == RESOURCES_MONEY;

    /// <param name="itemType">Where it comes from.</param>
    /// <param name="isNeedDrop">It is seen to arrive.</param>
    /// <param name="currency">What was paid for it.</param>
    public void AddItem(string? item, int value, ItemTypeEnum itemType, bool isNeedDrop, TokenCachedCurrency? currency = null)
    {
        // The amount already held decides how much room Limit leaves. Experience and lives have
        // their own properties; other ids, crystals and coins included, go through ItemsCount.
        int held = item switch
        {
            RESOURCES_EXP => ExperienceAmount,
            RESOURCES_ONE_LIFE => LivesAmount,
            _ => ItemsCount(item),
        };
        // With 2147483640 held there is room for 7, so a gift of 10 becomes 7; a gift of -3
        // becomes 0. A 0 is still credited below, but shows no drop.
        value = Limit(value, held);
        // The order matters: the inventory would accept any filled id, so resources must be tried
        // first or crystals would become items. Both fail only for an id that is not filled.
        if (!SaveFacade.Instance.KeepTogether(() => TryAddResource(item, value) || TryAddInventoryItem(item, value, itemType, currency)))
            Log.Error(this, "Can't add item to portfolio, item = ", item, "value = ", value, "itemType = ", itemType);
        else if (isNeedDrop && value > 0 && !NeedSkipDropFor(item!))
            EngineLog.Guard((item, value), static drop => EconomyNeighbours.Drops.Show(drop.item!, drop.value));
    }

    public void AddItemWithDrop(string? item, int amount, ItemTypeEnum type, TokenCachedCurrency? currency = null) =>
        AddItem(item, amount, type, isNeedDrop: true, currency);

    public void AddItemWithDrop(IItemToken token, ItemTypeEnum itemType) => AddItem(token.Item, token.Value, itemType, isNeedDrop: true);

    public void AddItemWithoutDrop(string? item, int amount, ItemTypeEnum type, TokenCachedCurrency? currency = null) =>
        AddItem(item, amount, type, isNeedDrop: false, currency);

    public void AddItemWithoutDrop(IItemToken token, ItemTypeEnum itemType) => AddItem(token.Item, token.Value, itemType, isNeedDrop: false);

    /// <param name="configNameForLogs">Names the source when there is no list.</param>
    public void AddItems(List<TokenReward>? list, string configNameForLogs, ItemTypeEnum itemType, bool isNeedDrop)
    {
        if (list is null)
        {
            Log.Error(this, "trying to add NULL items from " + configNameForLogs);
            return;
        }
        // One group around the whole list. Each AddItem reads the held amount anew, so an item
        // listed twice is capped against what the first entry left.
        SaveFacade.Instance.KeepTogether(() =>
        {
            foreach (var reward in list)
                AddItem(reward.Item, reward.Value, itemType, isNeedDrop);
        });
    }

    public void AddItemsWithDrop(List<TokenReward>? list, string configNameForLogs, ItemTypeEnum itemType) =>
        AddItems(list, configNameForLogs, itemType, isNeedDrop: true);

    public void AddItemsWithoutDrop(List<TokenReward>? list, string configNameForLogs, ItemTypeEnum itemType) =>
        AddItems(list, configNameForLogs, itemType, isNeedDrop: false);

    /// <summary>Whatever the id: currencies too become items.</summary>
    public void AddItemToInventory(string item, int val, ItemTypeEnum type, TokenCachedCurrency? currency = null)
    {
        // The cap uses the inventory's own count, because a currency stored as an item is separate
        // from its balance.
        if (TryAddInventoryItem(item, Limit(val, Inventory.CountItem(item)), type, currency))
            EconomyNeighbours.Quests.CheckActiveQuestsWithScriptingHaveCondition(item);
    }

    /// <summary>Crystals bought with money.</summary>
    public void AddBuyCrystals(TokenCachedCurrencyPack data)
    {
        // Written back to data, so that the purchase history and Crystals get the same capped
        // number.
        data.BuyValue = Limit(data.BuyValue, CrystalsCount);
        SaveFacade.UserInfo.AddRealPurchaseHistory(data.BuyValue);
        Crystals.AddBuyHistory(data, waitForDrop: true);
    }

    /// <summary>Rolls and credits.</summary>
    public List<TokenReward> AddRewardsByChance(List<TokenDropGroup>? dropList, string configNameForLogs, ItemTypeEnum itemType)
    {
        // A null drop list rolls an empty list, so AddItems logs no error for it. The caller gets
        // the amounts as rolled, before any cap.
        var rewards = GetDropItemsByChance(dropList);
        AddItems(rewards, configNameForLogs, itemType, isNeedDrop: true);
        return rewards;
    }

    /// <summary>Rolls; nothing is credited.</summary>
    public static List<TokenReward> GetDropItemsByChance(List<TokenDropGroup>? dropList) => [.. (dropList ?? []).SelectMany(static group => group.GetDrop())];

    /// <summary>The same with one reward for each item.</summary>
    public static List<TokenReward> GetSortedDropItemsByChance(List<TokenDropGroup>? dropList) => Unite(GetDropItemsByChance(dropList));

    /// <summary>One reward for each item.</summary>
    public static List<TokenReward> Unite(IEnumerable<TokenReward> rewards) =>
        [.. rewards.GroupBy(static reward => reward.Item).Select(static same => new TokenReward(same.Key, int.CreateSaturating(same.Sum(static reward => (long)reward.Value))))];

    /// <summary>What comes from outside may have any number: below 1 it is no gift, and more than there is room for overflows nothing.</summary>
    private static int Limit(int gift, int held) => int.Clamp(gift, 0, int.MaxValue - int.Max(0, held));

    /// <returns>Whether the id is one of those that are no items.</returns>
    public bool TryAddResource(string? res, int amount)
    {
        // Only the id and the amount count here: the item type and the price given to AddItem are
        // not used for resources, and crystals and coins are booked as prizes.
        switch (res)
        {
            case RESOURCES_EXP:
                // The setter also checks for new levels, so their rewards can be credited before
                // this returns.
                ExperienceAmount += amount;
                return true;
            case RESOURCES_CRYSTAL:
                Crystals.AddPrize(amount, waitForDrop: true);
                return true;
            case RESOURCES_COIN:
                Coins.AddPrize(amount, waitForDrop: true);
                return true;
            case RESOURCES_ONE_LIFE:
                LivesAmount += amount;
                return true;
            default:
                return false;
        }
    }

    public bool TryAddInventoryItem(string? item, int val, ItemTypeEnum type, TokenCachedCurrency? currency)
    {
        if (!item.IsFilled())
        {
            Log.Error(this, "ITEM EMPTY TO PORTFOLIO");
            return false;
        }
        // BUY needs the constructor that takes the currency, since the other one throws for it.
        // Without a currency the items then count as earned by playing.
        Inventory.AddItem(item, type == ItemTypeEnum.BUY ? new TokenInventoryItem(item, val, currency) : new TokenInventoryItem(item, val, type));
        Dispatch(EventEnum.ResourceGained, item, val);
        // Sent after the item is stored, so it carries the new total, while ResourceGained carries
        // only what was added.
        Dispatch(EventEnum.HasResource, item, Inventory.CountItem(item));
        return true;
    }
}
