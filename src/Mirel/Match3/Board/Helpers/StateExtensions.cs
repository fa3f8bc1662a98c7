using Match3.ECS.Components;
using Match3.ECS.Components.State;

namespace Match3.ECS.Extensions;

/// <summary>Waiting for the board to come to rest, moves and targets.</summary>
public static class StateExtensions
{
    /// <summary>The waiter's turn comes once, when the board has come to rest and nobody more urgent waits.</summary>
    public static void WaitCalmingFor(this StateContext state, CalmWaiter waiter)
    {
        if (state.HaveCalmObserver(waiter))
            return;
        var waiters = state.hasCalmObservers ? state.calmObservers.Waiters : [];
        waiters.Add(waiter);
        state.ReplaceCalmObservers(waiters);
    }

    public static bool HaveCalmObserver(this StateContext state, CalmWaiter waiter) =>
        state.hasCalmObservers && state.calmObservers.Waiters.Contains(waiter);

    public static void RemoveCalmObserver(this StateContext state, CalmWaiter waiter)
    {
        var waiters = state.calmObservers.Waiters;
        waiters.Remove(waiter);
        if (waiters.Count > 0)
            state.ReplaceCalmObservers(waiters);
        else
            state.RemoveCalmObservers();
    }

    /// <summary>Tells a waiter that its turn has come. The notice is gone at the end of the tick.</summary>
    public static void CreateCalmed(this StateContext state, CalmWaiter waiter)
    {
        var notice = state.CreateEntity();
        notice.AddCalmed(waiter);
        notice.isDestroyed = true;
    }

    /// <summary>Spends one move.</summary>
    public static StateEntity CreatePlayerMove(this StateContext state)
    {
        var move = state.CreateEntity();
        move.isPlayerMadeMove = true;
        return move;
    }

    /// <param name="componentTypeIndex">The component that marks what counts, in the context of the layer.</param>
    public static StateEntity CreateTarget(this StateContext state, Target type, int componentTypeIndex, ItemLayer layer, int amount, int order)
    {
        var target = state.CreateEntity();
        target.AddTarget(order, type, componentTypeIndex, amount);
        target.AddLayer(layer);
        target.AddCounter(0);
        return target;
    }

    public static StateEntity[] GetTargetsSortedByPriority(this StateContext state) =>
        [.. state.GetEntities(StateMatcher.Target).OrderBy(target => target.target.OrderId)];

    public static bool IsTargetAchieved(this StateEntity target) => target.counter.Value >= target.target.TargetAmount;

    /// <summary>The colours that the player still has to collect.</summary>
    public static List<ElementColor> GetLevelTargetColors(this StateContext state)
    {
        var colors = new List<ElementColor>();
        foreach (var target in state.GetGroup(StateMatcher.Target))
        {
            if (target.hasColor && !target.IsTargetAchieved())
                colors.Add(target.color.Value);
        }
        return colors;
    }

    public static StateEntity? GetCoinsTarget(this StateContext state) => state.GetTarget(Target.COIN);

    public static StateEntity? GetTarget(this StateContext state, Target type)
    {
        foreach (var target in state.GetGroup(StateMatcher.Target))
        {
            if (target.target.Type == type)
                return target;
        }
        return null;
    }

    public static bool IsBonusTimePhase(this StateContext state, BonusTimePhase phase) => state.hasBonusTime && state.bonusTime.Phase == phase;

    /// <param name="allowBoosterSpawnPoints">Whether it may land on the cells that the level keeps for boosters.</param>
    public static void PrepareInGameBooster(this StateContext state, BoosterType type, bool allowBoosterSpawnPoints) =>
        state.CreateEntity().AddInGameBooster(type, allowBoosterSpawnPoints);
}
