namespace Match3.ECS.Components.Input;

[Input, Unique]
public sealed class BlockedComponent : IComponent
{
    public HashSet<InputBlocker> Blockers;

    public override string ToString() => Blockers is null or { Count: 0 } ? "Input available" : $"Input blocked: {string.Join(", ", Blockers)}";
}

[Input]
public sealed class ClickComponent : IComponent
{
    public override string ToString() => "Click";
}

[Input]
public sealed class DragComponent : IComponent
{
    public Direction4 Direction;

    public override string ToString() => $"Drag to {Direction}";
}
