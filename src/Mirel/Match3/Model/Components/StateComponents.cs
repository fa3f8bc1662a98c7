namespace Match3.ECS.Components.State;

[State, Unique]
public sealed class BonusTimeComponent : IComponent
{
    public BonusTimePhase Phase;

    public override string ToString() => $"BonusTime: {Phase}";
}

[State, Unique]
public sealed class BonusTimeNeeded : IComponent
{
    public override string ToString() => "BonusTime On";
}

[State, Unique]
public sealed class CalmObserversComponent : IComponent
{
    public HashSet<CalmWaiter> Waiters;

    public override string ToString() => $"Wait calming: {string.Join(",", Waiters ?? [])}";
}

[State]
public sealed class CalmedComponent : IComponent
{
    public CalmWaiter Waiter;

    public override string ToString() => $"Calmed for: {Waiter}";
}

[State]
public sealed class ConvertMovesToBoosterComponent : IComponent
{
    public long StartTick;

    public override string ToString() => $"Convert moves to booster. Start tick: {StartTick}";
}

[State]
public sealed class CounterComponent : IComponent
{
    public int Value;

    public override string ToString() => $"Count: {Value}";
}

[State, Unique]
public sealed class CurrentMatchStrikeComponent : IComponent
{
    public int Count;

    public override string ToString() => $"Match strike: {Count}";
}

[State, Unique]
public sealed class GameCompleteComponent : IComponent
{
    public override string ToString() => "GameComplete";
}

[State, Unique]
public sealed class GameplayStartedComponent : IComponent
{
    public override string ToString() => "Gameplay started";
}

[State]
public sealed class InGameBoosterComponent : IComponent
{
    public BoosterType Type;
    public bool AllowBoosterSpawnPoints;

    public override string ToString() => $"InGame Booster: {Type}";
}

[State, Unique]
public sealed class MoveAvailabilityComponent : IComponent
{
    public MoveCheckState State;

    public override string ToString() => $"Move Availability: {State}";
}

[State, Unique]
public sealed class MovesComponent : IComponent
{
    public int Count;

    public override string ToString() => $"Moves: {Count}";
}

[State, Unique]
public sealed class NoMovesLeftComponent : IComponent
{
    public override string ToString() => "No Moves left";
}

[State]
public sealed class PlayerMadeMoveComponent : IComponent
{
    public override string ToString() => "Player Move";
}

[State, Unique]
public sealed class SpawnAvailableComponent : IComponent
{
    public override string ToString() => "Spawn Available";
}

[State]
public sealed class TargetComponent : IComponent
{
    public int OrderId;
    public Target Type;
    public int ComponentTypeIndex;
    public int TargetAmount;

    public override string ToString() => $"Target {OrderId} [{Type}]: {TargetAmount}";
}

[State, Unique]
public sealed class TargetsReachedComponent : IComponent
{
    public override string ToString() => "Targets Reached";
}
