using Match3.ECS.Components;

namespace Match3.ECS.Extensions;

public static class ItemStatesExtensions
{
    private static int _iceId;

    /// <summary>The iced item carries the same id.</summary>
    public static ItemStatesEntity CreateIce(this ItemStatesContext context, int lives)
    {
        var ice = context.CreateEntity();
        ice.AddIced(_iceId++);
        ice.AddLives(lives);
        ice.AddLayer(ItemLayer.ItemState);
        return ice;
    }

    public static void SetDestroyingDelay(this ItemStatesEntity entity, int delay) => entity.AddDestroying(ComponentExtensions.TickIn(delay));
}
