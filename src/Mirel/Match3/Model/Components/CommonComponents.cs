/*
 * Holds the components shared by several kinds of entity: place, layer, lives, view and the stages
 * of destruction. The attributes above a class name the contexts whose entities may carry it, so
 * adding or removing one changes which entities can have it. Many are bare flags whose presence is
 * the whole value.
 */
namespace Match3.ECS.Components;

[BackItems, FrontItems, Items, ItemStates]
public sealed class CollectedToTargetComponent : IComponent
{
    public override string ToString() => "collected to target";
}

[BackItems, CellStates, FrontItems, Items, ItemStates, Reactions, State]
public sealed class DestroyedComponent : IComponent
{
    public override string ToString() => "DESTROYED";
}

[CellStates, FrontItems, Items, ItemStates, Reactions]
public sealed class DestroyingComponent : IComponent
{
    /// <summary>
    /// An absolute tick, not a duration. ToString shows what remains: 130 at tick 100 prints 30,
    /// and the number turns negative once the tick has passed.
    /// </summary>
    public long CompleteTick;

    public override string ToString() => $"destroying: {CompleteTick - Contexts.CurrentTick}";
}

[CellStates]
public sealed class ExplosionBlockComponent : IComponent
{
    public override string ToString() => "ExplosionBlock";
}

[FrontItems]
public sealed class IgnoreAsTargetComponent : IComponent
{
    public override string ToString() => "ignore as target";
}

[BackItems, FrontItems, Items, ItemStates, State]
public sealed class LayerComponent : IComponent
{
    public ItemLayer Value;

    public override string ToString() => $"layer: {Value}";
}

[BackItems, FrontItems, Items, ItemStates]
public sealed class LivesComponent : IComponent
{
    public int Value;

    public override string ToString() => $"lives: {Value}";
}

/// <summary>
/// TargetFinder passes over locked boosters and coins when it looks for bonus time or last-resort
/// cells.
/// </summary>
[Items]
public sealed class LockedComponent : IComponent
{
    public override string ToString() => "locked";
}

[CellStates]
public sealed class OccupiedComponent : IComponent
{
    public override string ToString() => "Occupied";
}

[BackItems, Board, CellStates, FrontItems, Input, Items, Reactions, Recording]
public sealed class PositionComponent : IComponent
{
    /// <summary>
    /// The index serves lookups such as GetEntitiesWithPosition. Move an entity by replacing the
    /// component; writing the field in place would leave it indexed under its old cell.
    /// </summary>
    [EntityIndex]
    public IntVector2 Value;

    public override string ToString() => $"pos [{Value.x}, {Value.y}]";
}

[BackItems, FrontItems]
public sealed class SizeComponent : IComponent
{
    public IntVector2 Value;

    public override string ToString() => $"size [{Value.x}, {Value.y}]";
}

[FrontItems, Items]
public sealed class StunnedComponent : IComponent
{
    public int Value;

    public override string ToString() => $"stun[{Value}]";
}

[State, Unique]
public sealed class TickComponent : IComponent
{
    public long Current;

    public override string ToString() => $"Tick: {Current}";
}

[BackItems, Board, FrontItems, Items, ItemStates, Reactions]
public sealed class ViewComponent : IComponent
{
    /// <summary>
    /// May be null, and may also outlive its object; ToString prints the same "null" for both
    /// cases.
    /// </summary>
    public SceneObject? SceneObject;

    public override string ToString() => SceneObject.IsAlive() ? "view'*" : "view'null";
}
