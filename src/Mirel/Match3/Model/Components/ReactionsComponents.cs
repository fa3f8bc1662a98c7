namespace Match3.ECS.Components.Reactions;

[Reactions]
public sealed class BoosterSpawnComponent : IComponent
{
    public BoosterType Type;

    public override string ToString() => $"spawn: {Type}";
}

[Reactions]
public sealed class BurstComponent : IComponent
{
    public BurstType Type;

    public override string ToString() => $"Burst: {Type}";
}

[Reactions]
public sealed class BusyComponent : IComponent
{
    public override string ToString() => "Busy";
}

[FrontItems, Items, Reactions, State]
public sealed class DelayComponent : IComponent
{
    public long CompleteTick;

    public override string ToString() => $"delay: {CompleteTick - Contexts.CurrentTick}";
}

[Reactions]
public sealed class DevToolUsedComponent : IComponent
{
    public DevBoardAction action;
}

[Reactions]
public sealed class ExplosionComponent : IComponent
{
    public override string ToString() => "Explosion";
}

[Reactions]
public sealed class HandledComponent : IComponent
{
    public override string ToString() => "isHandled";
}

[Reactions]
public sealed class IterationComponent : IComponent
{
    public int Value;

    public override string ToString() => $"iteration: {Value}";
}

[Reactions]
public sealed class MatchCellComponent : IComponent
{
    [EntityIndex]
    public int MatchId;

    public override string ToString() => $"MatchCell[{MatchId}]";
}

[Reactions]
public sealed class MatchComponent : IComponent
{
    [EntityIndex]
    public int Id;

    public override string ToString() => $"Match[{Id}]";
}

[Reactions]
public sealed class SwapComponent : IComponent
{
    public IntVector2 TargetPosition;
    [EntityIndex]
    public int Id;

    public override string ToString() => $"Swap[{Id}] -> {TargetPosition}";
}

[Reactions]
public sealed class WaitItemArriveComponent : IComponent
{
    public override string ToString() => "wait item arrive...";
}
