using Entities;
using Match3.ECS.Components;
using Match3.ECS.Extensions;
using Match3.Infrastructure;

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
            var entity = _state.CreateTarget(target.type, index, layer, target.amount, order++);
            if (target.colorId != 0)
                entity.AddColor((ElementColor)target.colorId);
        }
    }

    /// <summary>The component that marks what counts, and the layer in which it lies.</summary>
    public static (int ComponentIndex, ItemLayer Layer) GetItemIndexAndLayerForTarget(Target type)
    {
        switch (type)
        {
            case Target.GEM:
                return (ItemsComponentsLookup.Gem, ItemLayer.Middle);
            case Target.BOOK:
                return (ItemsComponentsLookup.Book, ItemLayer.Middle);
            case Target.MASK:
                return (BackItemsComponentsLookup.Mask, ItemLayer.Back);
            case Target.COIN:
                return (ItemsComponentsLookup.Coin, ItemLayer.Middle);
            case Target.LOTUS:
                return (ItemsComponentsLookup.Lotus, ItemLayer.Middle);
            case Target.BOX:
                return (FrontItemsComponentsLookup.Box, ItemLayer.Front);
            case Target.ICE:
                return (ItemStatesComponentsLookup.Iced, ItemLayer.ItemState);
            case Target.CHAIN:
                return (FrontItemsComponentsLookup.Chain, ItemLayer.Front);
            case Target.LANTERN:
                return (FrontItemsComponentsLookup.Lantern, ItemLayer.Front);
            case Target.BARREL:
                return (ItemsComponentsLookup.Barrel, ItemLayer.Middle);
            case Target.SPIRIT:
                return (FrontItemsComponentsLookup.MrSpirit, ItemLayer.Front);
            case Target.SLUDGE:
                return (BackItemsComponentsLookup.Sludge, ItemLayer.Back);
            case Target.CAULDRON:
                return (ItemsComponentsLookup.Cauldron, ItemLayer.Middle);
            case Target.MIST:
                return (FrontItemsComponentsLookup.Darkness, ItemLayer.Front);
            case Target.GOLEM:
                return (FrontItemsComponentsLookup.Amethyst, ItemLayer.Front);
            case Target.GATE:
                return (FrontItemsComponentsLookup.GateMainPart, ItemLayer.Front);
            case >= Target.BOOSTER and <= Target.FROG_FROG:
                return (ItemsComponentsLookup.BoosterReadyToCollect, ItemLayer.Middle);
            default:
                Log.Error($" !!! Can't find target for: {type}");
                return (ItemsComponentsLookup.Position, ItemLayer.Middle);
        }
    }
}
