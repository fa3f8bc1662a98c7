/*
 * Turns the level's target list into one state entity per target, holding the component number and
 * layer by which CollectTargetsSystem later recognises what counts.
 */
using Match3.ECS.Components;
using Match3.Elements;

namespace Match3.ECS.Systems;

/// <summary>Sets up what the player has to collect.</summary>
public sealed class InitTargetsSystem(Contexts contexts, LevelTarget[] targets) : IInitializeSystem
{
    private readonly StateContext _state = contexts.state;

    public void Initialize()
    {
        int order = 0;
        foreach (var target in targets)
        {
            if (target.type == Target.NONE)
                continue;
            var (index, layer) = GetItemIndexAndLayerForTarget(target.type);
            // The number rises only for targets that are created, so skipped ones leave no gap:
            // NONE, ICE, BOOSTER gives ICE 0 and BOOSTER 1.
            var entity = _state.CreateTarget(target.type, index, layer, target.amount, order++);
            if (target.colorId != 0)
                entity.AddColor((ElementColor)target.colorId);
        }
    }

    /// <summary>The component that marks what counts, and the layer in which it lies.</summary>
    public static (int ComponentIndex, ItemLayer Layer) GetItemIndexAndLayerForTarget(Target type)
    {
        // Relies on the order of the enum: every value between these two counts as a booster.
        if (type is >= Target.BOOSTER and <= Target.FROG_FROG)
            return (ItemsComponentsLookup.BoosterReadyToCollect, ItemLayer.Middle);
        if (type == Target.ICE)
            return (ItemStatesComponentsLookup.Iced, ItemLayer.ItemState);
        if (TargetKinds.Find(type) is { } kind)
            return (kind.TargetSlot, kind.Layer);
        // An unknown type is reported, yet still yields a target, looked up by Position in the
        // middle layer.
        Log.Error($" !!! Can't find target for: {type}");
        return (ItemsComponentsLookup.Position, ItemLayer.Middle);
    }
}
