using System.Collections.Immutable;
using Match3.ECS.Components;

namespace Match3.Elements;

/// <summary>A kind of what lies below a cell's item.</summary>
public abstract class GroundKind(int slot) : ElementKind<BackItemsEntity>(slot)
{
    public static ImmutableArray<GroundKind> All { get; } = FindAll<GroundKind>();

    public override ItemLayer Layer => ItemLayer.Back;

    public static GroundKind? Of(BackItemsEntity item)
    {
        foreach (var kind in All)
        {
            if (item.HasComponent(kind.Slot))
                return kind;
        }
        return null;
    }

    /// <summary>Whether it stands for this type of the level's background.</summary>
    public virtual bool IsOf(BackItemType type) => false;

    /// <summary>Puts on the board what the tile says.</summary>
    public virtual void Create(BackItemsContext ground, IntVector2 cell, BackgroundItemData tile) =>
        throw new InvalidDataException($"{GetType().Name} isn't made by a tile.");

    /// <summary>Whether an explosion that has come through to the ground costs it a life.</summary>
    public virtual bool IsHitByExplosion(BackItemsEntity item) => false;

    /// <summary>Whether a match over it costs it a life.</summary>
    public virtual bool IsHitByMatch => false;
}
