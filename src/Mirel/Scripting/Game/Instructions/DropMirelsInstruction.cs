/*
 * Adds rewards to the player's portfolio and shows them dropping. The name is looked up as a drop
 * set first; if there is none, it stands for a single item with Value as its amount. The rewards
 * are booked before ShowDrop looks for a source object, so a source that isn't found costs only
 * the animation. Both ways end in the same tracking command.
 */
using GameCore.Scripting;
using GameCore.Scripting.Instructions;
using Kernova.Utils.Math;
using KontagentCustomEvents;
using Newtonsoft.Json.Linq;
using UI;
using UI.Drop;

namespace Scripts.Scripting;

/// <summary>
/// Gives the player what a drop set holds, or so many of an item. It pops out at the avatar, or with
/// <c>"Metadata": { "obj": …, "coords": [x, y] }</c> out of an object.
/// </summary>
public sealed class DropMirelsInstruction : DropInstruction, IAssetsConsumer
{
    private const string Source = "Drop_command";

    public IEnumerable<AssetInfo> GetUsedAssets()
    {
        string name = Name?.GetValue() ?? "";
        // A name without a drop set is treated as one item. Items with no config entry, Lib or
        // icon are passed over.
        return from item in DropSetsConfig.Instance.GetAvailableItems(name) ?? [name]
               let icon = JConfigResource.Find(item)?.Lib?.Icon
               where icon is not null
               select new AssetInfo(icon.GetPath(), AssetType.Icon);
    }

    public override void ExecInstruction()
    {
        string name = NameText ?? "";
        var rewards = DropSetsConfig.Instance.GetComplexReward(name) ?? [new TokenReward(name, Value)];
        // Without metadata the portfolio call handles the drop too. With metadata it only books
        // the items, and ShowDrop follows unless "silent" is true.
        if (Metadata is null)
        {
            PortfolioManager.Instance.AddItemsWithDrop(rewards, Source, ItemTypeEnum.GRIND);
        }
        else
        {
            PortfolioManager.Instance.AddItemsWithoutDrop(rewards, Source, ItemTypeEnum.GRIND);
            if ((bool?)Metadata["silent"] != true)
                ShowDrop(rewards, Metadata);
        }
        // Compares the instruction's own name, so crystals out of a differently named drop set
        // don't lead here.
        if (name == PortfolioManager.RESOURCES_CRYSTAL)
            UIBankPanelController.Instance.ChargeCrystalsCountToActual();
        new TrackInventoryReceivePrizeListCommand<TokenReward>(rewards, PrizeSourceType.Scripting, Source).Execute();
    }

    private static LocationObject? FindSource(string? name, Vector2IntSys? cell)
    {
        if (LocProvider.GetLocation(null) is not { } location)
            return null;
        // The name goes before the cell, and ShowDrop makes sure that one of them is given.
        var found = name is null ? location.GetObjectsByPos(cell!) : location.GetObjectsByName(name);
        // The cell only decides between several finds: of two objects with the same name, [3, 4]
        // picks the one standing there, but a single find is taken wherever it stands.
        var source = cell is null || found.Count == 1 ? found.FirstOrDefault() : found.FirstOrDefault(obj => obj.Position == cell);
        return (source as LocationObjectScriptingAdapter)?.Object;
    }

    private void ShowDrop(List<TokenReward> rewards, JObject metadata)
    {
        string? name = (string?)metadata["obj"];
        // Anything but an array of exactly two elements counts as no cell.
        var cell = metadata["coords"] is JArray { Count: 2 } place ? new Vector2IntSys((int)place[0], (int)place[1]) : null;
        if (name is null && cell is null)
        {
            BugTrack.NotifyError(BugData.Get(this).Add("No data provided for drop source!"));
        }
        else if (FindSource(name, cell) is { } source)
        {
            var offset = metadata["offset"]?.ToObject<Vector2>();
            foreach (var reward in rewards)
                Drops.ShowAnimated(reward.Item!, source, offset);
        }
        else
        {
            BugTrack.NotifyError(BugData.Get(this).Add($"Object not found! Name:{name}, Coords:{cell}"));
        }
    }
}
