using Entities;

namespace Match3.ECS.Components.Reactions;

[Reactions]
public sealed class BoosterInjectionComponent : IComponent
{
    public BoosterType Type;

    public override string ToString() => $"BoosterInjection: {Type}";
}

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

[Reactions]
public sealed class CofferDropComponent : IComponent
{
    public IntVector2 SourcePosition;
    public int CoinLives;
    public bool IsStarted;

    public override string ToString() => "CofferDrop";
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
public sealed class EyeOffComponent : IComponent
{
    public override string ToString() => "eye off";
}

[Items]
public sealed class FlyToLanternComponent : IComponent
{
    public IntVector2 LanternPosition;

    public override string ToString() => $"fly to lantern in position: {LanternPosition}";
}

[Reactions]
public sealed class FrogJumpComponent : IComponent
{
    public override string ToString() => "FrogJump";
}

[Reactions]
public sealed class FrogTargetComponent : IComponent
{
    public IntVector2 SourcePosition;

    public override string ToString() => $"FrogTarget: {SourcePosition}";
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
public sealed class RainbowExplosionSourceComponent : IComponent
{
    public override string ToString() => "rainbow explosion source";
}

[Reactions]
public sealed class RainbowProjectileComponent : IComponent
{
    public IntVector2 Target;

    public override string ToString() => $"RainbowProjectile[{Target}]";
}

[Reactions]
public sealed class RainbowSpreadComponent : IComponent
{
    public SpreadTarget Target;
    public BoosterType Spawn;

    public override string ToString() => $"RainbowSpread[{Target}->{Spawn}]";
}

[Reactions]
public sealed class RainbowTargetComponent : IComponent
{
    public IntVector2 SourcePosition;

    public override string ToString() => $"rainbow target, from {SourcePosition}";
}

[Reactions]
public sealed class StoningCellComponent : IComponent
{
    [EntityIndex]
    public int EyeId;

    public override string ToString() => $"StoneCell[{EyeId}]";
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

[Reactions]
public sealed class WandUsedComponent : IComponent
{
    public override string ToString() => "Wand";
}
