using KontagentCustomEvents;

namespace Mirel.Economy;

public sealed partial class PortfolioManager
{
    /// <summary>Whether the player has everything. A thing that is listed twice is needed twice.</summary>
    public bool CheckRecipeComponents(JConfigRecipe recipe) =>
        HasIngredients(recipe) && recipe.Components.TrueForAll(needed => needed.M3Level is null || ItemsCount(needed.Item) >= needed.Value);

    /// <param name="sourceObjectPath">What makes the thing.</param>
    /// <returns>What the ingredients were worth; null, and nothing taken, when one is missing.</returns>
    public TokenCachedItemPack? SpendRecipeComponents(JConfigRecipe recipe, string sourceObjectPath)
    {
        if (!HasIngredients(recipe))
        {
            BugTrack.NotifyError(BugData.Get(this).Add("Craft logic error: not enough resources for craft, but resource check passed"));
            return null;
        }
        var value = new TokenCachedItemPack(recipe.Value);
        var source = new PaymentSource(sourceObjectPath, recipe.Self, SubSubject: recipe.Result);
        foreach (var needed in recipe.Components.Where(static needed => needed.M3Level is null))
        {
            if (needed.Value < 1)
                continue;
            if (needed.Item == RESOURCES_CRYSTAL && Spend(ECurrency.Crystals, needed.Value) is { } paid)
            {
                value.Add(paid);
                new TrackSpendCurrencyCommand(paid, source).Execute();
            }
            else if (RemoveItemFromInventory(needed) is { } taken)
            {
                value.Add(taken, valueOnly: true);
                new TrackInventorySpendCommand(taken, source).Execute();
            }
        }
        return value;
    }

    /// <summary>Takes the ingredients of a craft that needs time.</summary>
    /// <param name="sourceObjectPath">The object that crafts. It remembers what was spent.</param>
    public bool StartCraftRecipe(JConfigRecipe recipe, string sourceObjectPath) =>
        PayRecipe(recipe, sourceObjectPath, spent => SaveFacade.Machines.SetSpentValue(sourceObjectPath, spent));

    /// <summary>Gives what was crafted.</summary>
    public void FinishCraftRecipe(JConfigRecipe recipe, string? sourceObjectPath)
    {
        if (!sourceObjectPath.IsFilled())
            return;
        // Older saves have crafts that do not know what was spent.
        var spent = SaveFacade.Machines.GetSpentValue(sourceObjectPath) is { ItemCount: > 0 } known ? known : new TokenCachedItemPack(recipe.Value);
        spent.CraftValue++;
        AddItem(recipe.Result, spent.ItemCount, ItemTypeEnum.CRAFT, isNeedDrop: true);
        new TrackInventoryReceiveCraftCommand(recipe, sourceObjectPath, spent).Execute();
    }

    /// <summary>Crafts at once.</summary>
    /// <param name="source">Where.</param>
    public bool CraftLocationRecipe(JConfigRecipe recipe, string source = "") => PayRecipe(recipe, source, spent =>
    {
        spent.CraftValue++;
        AddItem(recipe.Result, spent.ItemCount, ItemTypeEnum.CRAFT, isNeedDrop: false);
        new TrackInventoryReceiveCraftCommand(recipe, source, spent).Execute();
    });

    private bool PayRecipe(JConfigRecipe recipe, string source, Action<TokenCachedItemPack> give) => SaveFacade.Instance.KeepTogether(() =>
    {
        if (!CheckRecipeComponents(recipe) || SpendRecipeComponents(recipe, source) is not { } spent)
            return false;
        give(spent);
        return true;
    });

    /// <summary>A level that must be won is no ingredient.</summary>
    private bool HasIngredients(JConfigRecipe recipe) => recipe.Components
        .Where(static needed => needed.M3Level is null)
        .GroupBy(static needed => needed.Item)
        .All(same => ItemsCount(same.Key) >= same.Sum(static needed => (long)needed.Value));
}
