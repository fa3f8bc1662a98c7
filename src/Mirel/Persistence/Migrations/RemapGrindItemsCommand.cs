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
            (change.HasExchangedItems, change.ShowedWarnings) = (false, 0);
            // One by one: what has got a new id may have got another one since.
            foreach (var (item, newItem) in known.Map)
            {
                if (!SaveFacade.Inventory.ContainsKey(item))
                    continue;
                SaveFacade.Inventory.RemapItem(item, newItem);
                change.HasExchangedItems = true;
            }
            if (change.HasExchangedItems)
                InterfaceNeighbours.Tracking.ItemsExchanged();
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
