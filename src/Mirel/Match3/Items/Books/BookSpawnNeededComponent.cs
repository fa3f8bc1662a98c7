namespace Match3.ECS.Components.State;

[State, Unique]
public sealed class BookSpawnNeededComponent : IComponent
{
    public override string ToString() => "Need spawn Book";
}
