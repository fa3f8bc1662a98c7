namespace Mirel.Persistence;

/// <summary>Items that have a new id join those of the new one, once for each revision of the save.</summary>
/// <param name="mapping">Left out, the game's own.</param>
public sealed class RemapGrindItemsCommand(JConfigItemsMapping? mapping = null) : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        var change = SaveFacade.MiscInfo.ItemsChange;
        if (change.ExchangeRevision != GameConsts.CURRENT_SAVE_REVISION && FindMapping() is { } known)
        {
            change.ExchangeRevision = GameConsts.CURRENT_SAVE_REVISION;
            string[] held = [.. known.Map.Keys.Where(SaveFacade.Inventory.ContainsKey)];
            foreach (string item in held)
                SaveFacade.Inventory.RemapItem(item, known.Map[item]);
            (change.HasExchangedItems, change.ShowedWarnings) = (held.Length > 0, 0);
            if (held.Length > 0)
                Neighbours.Tracking.ItemsExchanged();
        }
        NotifyComplete();
    }

    private JConfigItemsMapping? FindMapping()
    {
        if (mapping is not null || !ConfigManager.IsConfigExist(JConfigItemsMapping.CONFIG_NAME))
            return mapping;
        var found = ConfigManager.GetConfig<JConfigItemsMapping>(JConfigItemsMapping.CONFIG_NAME);
        if (found is null)
            LogError("Not remmap items, because config not loaded!");
        return found;
    }
}
