using Match3.ECS.Components.Items;
using Match3.ECS.Systems;

namespace Match3.ECS.Extensions;

/// <summary>Waits, lives, stoning and views, the same for all that has them.</summary>
public static class ComponentExtensions
{
    /// <summary>The tick at which something that starts now and lasts so long is over.</summary>
    internal static long TickIn(int delay) => Contexts.CurrentTick + delay;

    public static void StartDelay(this IDelay element, int delay) => element.AddDelay(TickIn(delay));

    /// <summary>Counts as a change even when nothing is left to lose, so that the end of the lives is noticed again.</summary>
    public static void DecreaseLives(this ILives element, int hits) => element.ReplaceLives(Math.Max(0, element.lives.Value - hits));

    /// <summary>One life less, and who took it.</summary>
    public static void TakeHit<TEntity>(this TEntity element, DestructionSource exploder) where TEntity : ILives, IDestroyedBy
    {
        element.DecreaseLives(1);
        element.ReplaceDestroyedBy(exploder);
    }

    public static void IncreaseStoning(this IStoneable item)
    {
        item.ReplaceStoned(item.hasStoned ? item.stoned.Value + 1 : 1);
        if (item is ItemsEntity middle)
            middle.isLocked = true;
    }

    public static void DecreaseStoning(this IStoneable item)
    {
        int left = item.stoned.Value - 1;
        if (left > 0)
        {
            item.ReplaceStoned(left);
            return;
        }
        item.RemoveStoned();
        if (item is ItemsEntity middle)
            middle.isLocked = false;
    }

    /// <summary>For views that are not kept for others. An entity that lives on may get a new one.</summary>
    public static void DestroyView(this IView entity)
    {
        entity.view.SceneObject.Alive()?.Destroy();
        entity.RemoveView();
    }
}
