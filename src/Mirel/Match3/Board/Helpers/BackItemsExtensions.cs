using Match3.ECS.Components;

namespace Match3.ECS.Extensions;

/// <summary>What lies under a cell's item.</summary>
public static class BackItemsExtensions
{
    public static BackItemsEntity CreateBackItem(this BackItemsContext context, IntVector2 position)
    {
        var item = context.CreateEntity();
        item.AddPosition(position);
        item.AddLayer(ItemLayer.Back);
        return item;
    }

    public static BackItemsEntity CreateFog(this BackItemsContext context, IntVector2 position, int lives)
    {
        var item = context.CreateBackItem(position);
        item.isFog = true;
        item.AddLives(lives);
        item.isDestroyable = true;
        return item;
    }

    public static BackItemsEntity CreateSludge(this BackItemsContext context, IntVector2 position, int lives)
    {
        var item = context.CreateBackItem(position);
        item.isSludge = true;
        item.AddLives(lives);
        item.isDestroyable = true;
        return item;
    }

    public static BackItemsEntity CreateCauldronGuide(this BackItemsContext context, IntVector2 position, Direction4 direction)
    {
        var item = context.CreateBackItem(position);
        item.AddCauldronGuide(direction);
        return item;
    }

    public static BackItemsEntity CreateMask(this BackItemsContext context, IntVector2 position, IntVector2 size)
    {
        var item = context.CreateBackItem(position);
        item.AddSize(size);
        item.isMask = true;
        return item;
    }

    public static BackItemsEntity CreateConveyor(this BackItemsContext context, IntVector2 position, IntVector2 targetPoint, IntVector2 direction)
    {
        var item = context.CreateBackItem(position);
        item.AddConveyor(targetPoint, direction);
        return item;
    }

    public static IEnumerable<BackItemsEntity> GetItemsIn(this BackItemsContext context, IntVector2 position)
    {
        foreach (var item in context.GetEntitiesWithPosition(position))
        {
            if (!item.isDestroyed)
                yield return item;
        }
    }
}
