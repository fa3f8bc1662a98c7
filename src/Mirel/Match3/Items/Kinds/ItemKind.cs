using System.Collections.Immutable;
using Match3.ECS;
using Match3.ECS.Components;
using Match3.ECS.Components.Items;

namespace Match3.Elements;

/// <summary>A kind of what stands in a cell.</summary>
public abstract class ItemKind(int slot) : ElementKind<ItemsEntity>(slot)
{
    public static ImmutableArray<ItemKind> All { get; } = FindAll<ItemKind>();

    public override ItemLayer Layer => ItemLayer.Middle;

    /// <summary>Whether the player can tap and swap it.</summary>
    public virtual bool IsSelectable => false;

    public virtual bool CanBeIced => IsSelectable;

    public static ItemKind? Of(ItemsEntity item)
    {
        foreach (var kind in All)
        {
            if (item.HasComponent(kind.Slot))
                return kind;
        }
        return null;
    }

    /// <summary>Whether it stands for this type of the level's items. New kinds have none of their own: the name of their tile is enough.</summary>
    public virtual bool IsOf(MidItemType type) => type == MidItemType.NAMED;

    /// <summary>Puts on the board what the tile says.</summary>
    public virtual void Create(ItemsContext items, IntVector2 cell, MiddleItemData tile) =>
        throw new InvalidDataException($"{GetType().Name} isn't made by a tile.");

    /// <summary>An explosion in its cell that no cover has stopped.</summary>
    /// <returns>Whether the explosion ends here and spares what lies below.</returns>
    public virtual bool Explode(ItemsEntity item, DestructionSource exploder, M3Settings settings) => false;

    /// <summary>A gem beside it was exploded by a rainbow.</summary>
    public virtual void ExplodeBeside(ItemsEntity item, DestructionSource exploder, M3Settings settings)
    {
    }

    /// <summary>Gems beside it were matched, and nothing holds it.</summary>
    /// <param name="hits">One for each match.</param>
    public virtual void MatchBeside(ItemsEntity item, int hits)
    {
    }
}

/// <summary>Goes as a whole when it is exploded.</summary>
public abstract class PieceKind(int slot) : ItemKind(slot)
{
    public override bool IsSelectable => true;

    public override bool Explode(ItemsEntity item, DestructionSource exploder, M3Settings settings)
    {
        if (!item.IsExplodeLocked)
            return false;
        item.StartDestroy(settings.DestroyTicks);
        item.ReplaceDestroyedBy(exploder);
        return false;
    }
}

/// <summary>Loses a life to each blast, and to each match beside it.</summary>
public abstract class LiveItemKind(int slot) : ItemKind(slot)
{
    public override bool Explode(ItemsEntity item, DestructionSource exploder, M3Settings settings)
    {
        if (!item.IsExplodeLocked)
            return false;
        item.TakeHit(exploder);
        return true;
    }

    public override void ExplodeBeside(ItemsEntity item, DestructionSource exploder, M3Settings settings)
    {
        if (item is { isLocked: false, isCovered: false, hasIced: false })
            item.TakeHit(exploder);
    }

    public override void MatchBeside(ItemsEntity item, int hits) => item.DecreaseLives(hits);
}
