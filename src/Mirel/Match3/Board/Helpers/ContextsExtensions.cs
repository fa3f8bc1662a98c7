using Match3.ECS.Components.Items;
using Match3.ECS.Listeners;

namespace Match3.ECS.Extensions;

/// <summary>Explosions, and questions that concern the whole board.</summary>
public static class ContextsExtensions
{
    /// <summary>How boosters and the wand explode a cell. Its item is doomed at once, and nothing falls into the cell meanwhile.</summary>
    public static void CreateExplosionIn(this Contexts contexts, IntVector2 pos, int explosionDelay, int moveLockDelay, DestructionSource explodedBy)
    {
        contexts.reactions.CreateExplosion(pos, explosionDelay, explodedBy);
        contexts.items.ExplodeItemIn(pos, explodedBy);
        contexts.cellStates.OccupyDelayed(pos, moveLockDelay);
    }

    /// <summary>Whether nothing moves and nothing is about to happen.</summary>
    public static bool IsBoardCalmed(this Contexts contexts) =>
        !contexts.items.IsActive() && !contexts.frontItems.IsActive() && !contexts.reactions.IsActive() && !contexts.cellStates.IsActive();

    /// <summary>One of the things that lay over the cell has gone. With the last one its item comes free, or the gap that they kept closed.</summary>
    /// <returns>The item, if it is free now.</returns>
    public static ItemsEntity? Uncover(this Contexts contexts, IntVector2 cell)
    {
        if (contexts.frontItems.IsCovered(cell))
            return null;
        bool isChained = contexts.frontItems.GetItemIn(cell, static cover => cover.isChain) is not null;
        if (!isChained)
            contexts.cellStates.GetPermanentOccupation(cell)?.isDestroyed = true;
        if (contexts.items.GetItemIn(cell) is not { IsCoverLocked: true } item)
            return null;
        item.IsCoverLocked = false;
        item.isCovered = isChained;
        return item;
    }

    /// <summary>Whether two neighbours, or an item and a gap, can change places, whatever comes of it.</summary>
    public static bool CanSwap(this Contexts contexts, IntVector2 from, IntVector2 to) =>
        contexts.items.GetItemIn(from) is { } item && item.CanSwap()
        && (contexts.items.GetItemIn(to)?.CanSwap() ?? !contexts.HasActiveStoningCell(to))
        && contexts.board.IsPassableStep(from, to) && contexts.board.CanHoldElement(to) && !contexts.board.IsPassThroughCell(to)
        && !contexts.cellStates.IsOccupied(to);

    /// <summary>What the player has to clear has grown by one.</summary>
    public static void MissTarget(this Contexts contexts, StateEntity target)
    {
        target.ReplaceCounter(target.counter.Value - 1);
        contexts.listeners.GetGroup(ListenersMatcher.TargetListener).Tell<ITargetListener>(listener => listener.OnTargetMissed(target.target.OrderId));
    }

    /// <summary>Whether the wand would hit anything in the cell.</summary>
    public static bool CanUseWandAt(this Contexts contexts, IntVector2 position)
    {
        if (contexts.HasActiveStoningCell(position) || contexts.items.GetCauldronIn(position) is not null
            || contexts.frontItems.GetItemIn(position, static cover => cover.Kind is { IsBlastProof: true }) is not null)
            return false;
        foreach (var frontItem in contexts.frontItems.GetEntitiesWithPosition(position))
        {
            if (frontItem is { isDestroyed: false, IsDestroyableByHit: true })
                return true;
        }
        foreach (var backItem in contexts.backItems.GetEntitiesWithPosition(position))
        {
            if (backItem is { isDestroyed: false, isFog: true })
                return true;
        }
        // A blow stuns a sludger only once, and then goes on to what lies below both.
        if (contexts.frontItems.GetItemIn(position, static cover => cover is { isMrSludger: true, hasStunned: true, stunned.Value: > 0 }) is not null)
            return contexts.backItems.GetItemsIn(position).Any(static ground => ground.isSludge);
        return contexts.items.GetItemIn(position) is { hasDestroying: false } item
            && (!item.isLocked || item.isCovered)
            && (item.hasCauldronIngredient || item.IsRainbow || item.isDestroyable);
    }

    private static bool HasActiveStoningCell(this Contexts contexts, IntVector2 position)
    {
        foreach (var reaction in contexts.reactions.GetEntitiesWithPosition(position))
        {
            if (reaction is { hasStoningCell: true, isEyeOff: false })
                return true;
        }
        return false;
    }
}
