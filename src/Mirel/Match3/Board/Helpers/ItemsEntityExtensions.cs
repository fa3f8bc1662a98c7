using Match3.ECS.Components.Items;

namespace Match3.ECS.Extensions;

/// <summary>What one item may do, and the timed states it can be in.</summary>
public static class ItemsEntityExtensions
{
    /// <summary>Wherever it spawns, an item has already fallen so many cells.</summary>
    private const float SpawnFallDistance = 1.5f;

    public static bool CanMatch(this ItemsEntity item) => item is { hasColor: true, isLocked: false, isDestroyed: false, hasDestroying: false };

    public static bool CanSelect(this ItemsEntity? item) => item is not null && item.CanSwap();

    public static bool CanSwap(this ItemsEntity item) =>
        item is { IsSelectable: true, isLocked: false, isSwapBlocked: false, hasMoving: false, hasDestroying: false };

    /// <summary>A destruction that has begun can be brought forward, but not put off.</summary>
    public static void StartDestroy(this ItemsEntity item, int delay)
    {
        long tick = ComponentExtensions.TickIn(delay);
        if (!item.hasDestroying)
        {
            item.isLocked = true;
            item.AddDestroying(tick);
        }
        else if (tick < item.destroying.CompleteTick)
        {
            item.ReplaceDestroying(tick);
        }
    }

    public static void MoveTo(this ItemsEntity item, IntVector2 position, int duration)
    {
        item.ReplacePosition(position);
        item.ReplaceMoving(ComponentExtensions.TickIn(duration));
    }

    /// <summary>Lets a new item fall into its cell, from outside the board where there is no cell above.</summary>
    public static void AddSpawnFalling(this ItemsEntity item, FallingModel falling)
    {
        float start = Configuration.Settings.StartFallDistance;
        var above = item.position.Value - falling.GravityIn(item.position.Value);
        item.ReplaceMoving(ComponentExtensions.TickIn(falling.GetFlyTicks(start, start + 1)));
        item.ReplaceFallDistance(SpawnFallDistance);
        if (Contexts.sharedInstance.board.CanHoldElement(above))
            return;
        item.isFalling = true;
        item.ReplacePreviousPosition(above);
    }

    public static void CompleteSwap(this ItemsEntity item)
    {
        if (item.hasSwapping)
            item.RemoveSwapping();
        else
            BoardReports.Send(typeof(ItemsEntityExtensions), $"Try remove swapping from: {item}");
        item.isSwapBlocked = false;
        item.isFallBlocked = false;
    }

    /// <summary>A pinned item stays where it is and never becomes a booster.</summary>
    public static void SetPinned(this ItemsEntity item, bool isPinned) =>
        item.isSwapBlocked = item.isFallBlocked = item.isCovered = item.isRebornToBoosterDisabled = isPinned;

    /// <summary>It falls with its ice and can be matched, but not swapped.</summary>
    public static void FreezeIn(this ItemsEntity item, ItemStatesEntity ice)
    {
        item.AddIced(ice.iced.Id);
        item.isSwapBlocked = true;
        item.isRebornToBoosterDisabled = true;
    }

    public static void AddHit(this ItemsEntity item, int hits) => item.ReplaceHits(item.hasHits ? item.hits.Value + hits : hits);

    public static void MarkAsReadyToCollectBooster(this ItemsEntity item)
    {
        BoosterTargetType? type = item switch
        {
            { IsBomb: true } => BoosterTargetType.Bomb,
            { IsRocket: true } => BoosterTargetType.Rocket,
            { IsFrog: true } => BoosterTargetType.Frog,
            { IsRainbow: true } => BoosterTargetType.Rainbow,
            _ => null,
        };
        if (type is { } used)
            item.ReplaceBoosterReadyToCollect(used);
    }

    /// <summary>The commonest colour first.</summary>
    public static List<ElementColor> GetColorListSortedByQuantity(this IEnumerable<ItemsEntity> gems) =>
        [.. gems.GroupBy(gem => gem.color.Value).OrderByDescending(color => color.Count()).Select(color => color.Key)];

    /// <summary>Takes a coin away without the player getting it. The level then gives out another one.</summary>
    public static void RemoveCoinSilently(this ItemsEntity item)
    {
        if (!item.isCoin)
            return;
        item.isCoin = false;
        var state = Contexts.sharedInstance.state;
        if (state.GetCoinsTarget() is not null)
            state.ReplaceCoinsSpawnLeft(state.coinsSpawnLeft.Value + 1);
    }
}
