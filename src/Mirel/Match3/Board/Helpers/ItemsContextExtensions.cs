using Match3.ECS.Components;
using Match3.ECS.Components.Items;

namespace Match3.ECS.Extensions;

/// <summary>The middle layer of the board: gems, boosters and all that falls. An item of a kind always has the same components.</summary>
public static class ItemsContextExtensions
{
    private static readonly Matcher<ItemsEntity> FreeGem = ItemsMatcher.AllOf(ItemsMatcher.Gem).NoneOf(
        ItemsMatcher.SwapBlocked, ItemsMatcher.FallBlocked, ItemsMatcher.Matched, ItemsMatcher.Locked, ItemsMatcher.Destroying, ItemsMatcher.Destroyed);

    private static readonly Matcher<ItemsEntity> Busy =
        ItemsMatcher.AnyOf(ItemsMatcher.Moving, ItemsMatcher.Destroying, ItemsMatcher.Spawned, ItemsMatcher.Destroyed);

    private static readonly BoosterType[] BoostersWithoutRainbow =
        [BoosterType.RocketRow, BoosterType.RocketColumn, BoosterType.Bomb, BoosterType.Frog];

    private static int _stoningEyeId;

    public static SimplePositionComparer<ItemsEntity> ItemsComparer { get; } = new();

    public static ItemsEntity CreateItem(this ItemsContext context, IntVector2 position)
    {
        var item = context.CreateEntity();
        item.AddPosition(position);
        item.AddLayer(ItemLayer.Middle);
        return item;
    }

    public static ItemsEntity CreateGem(this ItemsContext context, IntVector2 position, ElementColor color)
    {
        var item = context.CreateItem(position);
        item.AddColor(color);
        item.isDestroyable = true;
        item.isGem = true;
        item.isCanFall = true;
        return item;
    }

    public static ItemsEntity CreateGateKey(this ItemsContext context, IntVector2 position, ElementColor color)
    {
        var item = context.CreateItem(position);
        item.AddColor(color);
        item.isDestroyable = true;
        item.isGateKey = true;
        item.isCanFall = true;
        return item;
    }

    public static ItemsEntity CreateCoin(this ItemsContext context, IntVector2 position, int lives)
    {
        var item = context.CreateItem(position);
        item.isDestroyable = true;
        item.isCoin = true;
        item.AddLives(lives);
        item.isCanFall = true;
        return item;
    }

    public static ItemsEntity CreateBook(this ItemsContext context, IntVector2 position)
    {
        var item = context.CreateItem(position);
        item.isBook = true;
        item.isCanFall = true;
        return item;
    }

    public static void CreateCauldron(this ItemsContext context, IntVector2 position, bool isMainPart) =>
        context.CreateItem(position).AddCauldron(isMainPart);

    public static void CreateCauldronIngredient(this ItemsContext context, IntVector2 position, int index) =>
        context.CreateItem(position).AddCauldronIngredient(index);

    public static ItemsEntity CreateStoningEye(this ItemsContext context, IntVector2 position, IntVector2 direction)
    {
        var item = context.CreateItem(position);
        item.AddStoningEye(_stoningEyeId++, direction);
        return item;
    }

    public static void CreateLotus(this ItemsContext context, IntVector2 position) => context.CreateItem(position).isLotus = true;

    /// <summary>Only a rainbow cannot be destroyed by what lies beside it.</summary>
    public static ItemsEntity CreateBooster(this ItemsContext context, IntVector2 position, BoosterType type)
    {
        var item = context.CreateItem(position);
        item.AddBooster(type);
        item.isCanFall = true;
        item.isDestroyable = type != BoosterType.Rainbow;
        return item;
    }

    public static ItemsEntity CreateBomb(this ItemsContext context, IntVector2 position) => context.CreateBooster(position, BoosterType.Bomb);

    public static ItemsEntity CreateFrog(this ItemsContext context, IntVector2 position) => context.CreateBooster(position, BoosterType.Frog);

    public static ItemsEntity CreateRocketRow(this ItemsContext context, IntVector2 position) => context.CreateBooster(position, BoosterType.RocketRow);

    public static ItemsEntity CreateRocketColumn(this ItemsContext context, IntVector2 position) => context.CreateBooster(position, BoosterType.RocketColumn);

    public static ItemsEntity CreateRainbow(this ItemsContext context, IntVector2 position) => context.CreateBooster(position, BoosterType.Rainbow);

    /// <param name="reborn">What it becomes once it has been hit often enough.</param>
    public static ItemsEntity CreateEmptyBooster(this ItemsContext context, IntVector2 position, MidItemType reborn)
    {
        var item = context.CreateItem(position);
        item.AddEmptyBooster(reborn);
        item.isCanFall = true;
        item.isDestroyable = true;
        item.AddLives(3);
        return item;
    }

    public static ItemsEntity CreateBarrel(this ItemsContext context, IntVector2 position, int lives, MidItemType spawnType, int spawnIndex)
    {
        var item = context.CreateItem(position);
        item.AddBarrel(spawnType, spawnIndex);
        item.AddLives(lives);
        item.isSwapBlocked = true;
        item.isDestroyable = true;
        item.isCanFall = true;
        return item;
    }

    /// <summary>Born destroyed: stands for a combination of boosters where the targets are counted.</summary>
    public static ItemsEntity CreateDummyReadyToCollectBooster(this ItemsContext context, IntVector2 position, BoosterTargetType type)
    {
        var item = context.CreateEntity();
        item.AddBoosterReadyToCollect(type);
        item.isDestroyed = true;
        item.AddLayer(ItemLayer.Middle);
        item.AddPosition(position);
        return item;
    }

    public static ItemsEntity? GetItemIn(this ItemsContext context, IntVector2 position)
    {
        foreach (var item in context.GetEntitiesWithPosition(position))
        {
            if (!item.isDestroyed)
                return item;
        }
        return null;
    }

    public static bool HasIngredientIn(this ItemsContext context, IntVector2 position)
    {
        foreach (var item in context.GetEntitiesWithPosition(position))
        {
            if (item.hasCauldronIngredient)
                return true;
        }
        return false;
    }

    public static List<ItemsEntity> GetColorGems(this ItemsContext items)
    {
        var gems = new List<ItemsEntity>();
        foreach (var gem in items.GetGroup(ItemsMatcher.Gem))
        {
            if (gem is { hasColor: true, isLocked: false, hasDestroying: false, isDestroyed: false })
                gems.Add(gem);
        }
        return gems;
    }

    public static Group<ItemsEntity> GetFreeGems(this ItemsContext items) => items.GetGroup(FreeGem);

    public static ItemsEntity? GetRandomFreeGem(this ItemsContext items, IRandomProvider random, IReadOnlyCollection<IntVector2>? excludeCells = null)
    {
        var gems = new List<ItemsEntity>();
        foreach (var gem in items.GetFreeGems())
        {
            if (excludeCells is null || !excludeCells.Contains(gem.position.Value))
                gems.Add(gem);
        }
        gems.Sort(ItemsComparer);
        return gems.Count == 0 ? null : gems.GetValue(random);
    }

    public static void FillNeighbourColors(this ItemsContext context, IntVector2 pos, List<ElementColor> colors)
    {
        colors.Clear();
        context.AddColor(pos + IntVector2.Left, colors);
        context.AddColor(pos + IntVector2.Right, colors);
        context.AddColor(pos + IntVector2.Up, colors);
        context.AddColor(pos + IntVector2.Down, colors);
    }

    public static void AddColor(this ItemsContext context, IntVector2 pos, List<ElementColor> colors)
    {
        if (context.GetItemIn(pos) is { } item && item.CanMatch() && !colors.Contains(item.color.Value))
            colors.Add(item.color.Value);
    }

    public static bool IsActive(this ItemsContext items) => items.GetGroup(Busy).Count > 0;

    public static void ExplodeItemIn(this ItemsContext context, IntVector2 position, DestructionSource explodedBy)
    {
        if (context.GetItemIn(position) is not { isDestroyable: true, isLocked: false } item || item is { hasBooster: true, isSpawned: true })
            return;
        item.IsExplodeLocked = true;
        item.ReplaceDestroyedBy(explodedBy);
    }

    /// <summary>The swap holds: its items stay where they are now.</summary>
    public static void CompleteSwap(this ItemsContext items, ReactionsEntity request)
    {
        var (source, target, id) = (request.position.Value, request.swap.TargetPosition, request.swap.Id);
        request.Destroy();
        EndSwapIn(source);
        EndSwapIn(target);

        // Others can stand there too: a coin that has just landed, a barrel that is still breaking.
        void EndSwapIn(IntVector2 cell)
        {
            foreach (var item in items.GetEntitiesWithPosition(cell))
            {
                if (item.hasSwapping && item.swapping.SwapId == id)
                    item.CompleteSwap();
            }
        }
    }

    /// <summary>For one tick both lie in the same cell.</summary>
    public static ItemsEntity RebornToBooster(this ItemsContext items, ItemsEntity sourceItem, BoosterType type)
    {
        var position = sourceItem.position.Value;
        sourceItem.StartDestroy(1);
        return items.CreateBooster(position, type);
    }

    public static ItemsEntity RebornToRandomBoosterWithoutRainbow(this ItemsContext items, ItemsEntity entity, IRandomProvider random) =>
        items.RebornToBooster(entity, BoostersWithoutRainbow.GetValue(random));

    public static ItemsEntity RebornToRocket(this ItemsContext items, ItemsEntity entity, IRandomProvider random) =>
        items.RebornToBooster(entity, random.Next(0, 2) == 0 ? BoosterType.RocketColumn : BoosterType.RocketRow);

    public static ItemsEntity RebornToFrog(this ItemsContext items, ItemsEntity entity) => items.RebornToBooster(entity, BoosterType.Frog);

    public static ItemsEntity RebornToBomb(this ItemsContext items, ItemsEntity entity) => items.RebornToBooster(entity, BoosterType.Bomb);
}
