using Mirel.Drop;
using Mirel.Location.Config;
using UI.Drop;

namespace Mirel.Crafting;

/// <summary>Crafting as objects of a place know it.</summary>
public sealed class ObjectCrafting : IObjectCrafting
{
    private readonly Dictionary<LocationObject, ObjectCraftProcessor> _processors = [];

    public void ShowAnimated(Action? onEnd) => LocationCraftAnimationProcessor.Instance.ShowAnimated(onEnd);

    public void TryOpenCraftWindow(LocationObject obj, TokenStateScript script) => GetProcessor(obj).TryOpenCraftWindow(script);

    public void TryOpenRepairWindow(LocationObject obj, TokenStateScript script) => GetProcessor(obj).TryOpenRepairWindow(script);

    public bool TryShowProgress(LocationObject obj) => _processors.GetValueOrDefault(obj)?.TryShowProgress() == true;

    public int? GetCraftOrRepairEndTime(LocationObject obj) => _processors.GetValueOrDefault(obj)?.GetCraftOrRepairEndTime();

    public DropItemMover? CreateDropMover(string item) =>
        CraftFeature.IsActive && PortfolioManager.IsQuestItem(item) && Assets.Get<CraftItemFlyingParam>(CraftItemDropMover.PARAMETERS) is { } param
            ? new CraftItemDropMover(param)
            : null;

    public void EndRepair(LocationObject obj) => _processors.GetValueOrDefault(obj)?.EndRepair();

    public void Clean(LocationObject obj)
    {
        if (_processors.Remove(obj, out var processor))
            processor.Clean();
    }

    private ObjectCraftProcessor GetProcessor(LocationObject obj)
    {
        if (!_processors.TryGetValue(obj, out var processor))
            _processors[obj] = processor = new ObjectCraftProcessor(obj);
        return processor;
    }
}
