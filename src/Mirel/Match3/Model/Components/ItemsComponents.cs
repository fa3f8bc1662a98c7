namespace Match3.ECS.Components.Items;

[Items]
public sealed class BoosterReadyToCollectComponent : IComponent
{
    public BoosterTargetType Type;

    public override string ToString() => "Booster collected to target";
}

[Items]
public sealed class CanFallComponent : IComponent
{
    public override string ToString() => "canFall";
}

[Items, Reactions, State]
public sealed class ColorComponent : IComponent
{
    public ElementColor Value;

    public override string ToString() => Value.ToString();
}

[BackItems, Items]
public sealed class CoveredComponent : IComponent
{
    public override string ToString() => "isCovered";
}

[BackItems, Items, ItemStates]
public sealed class DestroyableComponent : IComponent
{
    public override string ToString() => "isDestroyable";
}

[BackItems, FrontItems, Items, ItemStates, Reactions]
public sealed class DestroyedByComponent : IComponent
{
    public DestructionSource Value;

    public override string ToString() => $"d/by: {Value}";
}

[Items]
public sealed class ExplodedComponent : IComponent
{
    public override string ToString() => "isExploded";
}

[FrontItems]
public sealed class ExtraResistanceComponent : IComponent
{
    public long CompleteTick;

    public override string ToString() => $"resisting: {Contexts.CurrentTick - CompleteTick}";
}

[Items]
public sealed class FallBlockedComponent : IComponent
{
    public override string ToString() => "fallBlocked";
}

[Items]
public sealed class FallDistanceComponent : IComponent
{
    public float Value;

    public override string ToString() => $"fall/dist: {Value:0.##}";
}

[Items]
public sealed class FallingComponent : IComponent
{
    public override string ToString() => "isFalling";
}

[FrontItems, Items]
public sealed class HitsComponent : IComponent
{
    public int Value;

    public override string ToString() => $"hits: {Value}";
}

[Items]
public sealed class MatchedComponent : IComponent
{
    public override string ToString() => "isMatched";
}

[FrontItems, Items]
public sealed class MovingComponent : IComponent
{
    public long CompleteTick;

    public override string ToString() => $"moving: {CompleteTick - Contexts.CurrentTick}";
}

[Items]
public sealed class PathComponent : IComponent
{
    public int Length;
    public int Step;

    public override string ToString() => $"path[{Step}/{Length}]";
}

[FrontItems, Items, Reactions]
public sealed class PreviousPositionComponent : IComponent
{
    public IntVector2 Value;

    public override string ToString() => $"prev.pos [{Value.x}, {Value.y}]";
}

[Items]
public sealed class RebornToBoosterDisabledComponent : IComponent
{
    public override string ToString() => "booster spawn disabled";
}

[Items]
public sealed class SelectedComponent : IComponent
{
    public override string ToString() => "[isSelected]";
}

[Items]
public sealed class SpawnedComponent : IComponent
{
    public override string ToString() => "isSpawned";
}

[Items]
public sealed class SwapBlockedComponent : IComponent
{
    public override string ToString() => "swapBlocked";
}

[Items]
public sealed class SwappingComponent : IComponent
{
    public int SwapId;

    public override string ToString() => $"swapping[{SwapId}]";
}

[Items]
public sealed class SwappingDominantComponent : IComponent
{
    public override string ToString() => "swapDominant";
}

[FrontItems, Items]
public sealed class TeleportingComponent : IComponent
{
    public Direction4 InDirection;
    public Direction4 OutDirection;

    public override string ToString() => $"teleporting [{InDirection} -> {OutDirection}]";
}
