namespace Match3.ECS.Components.Board;

[Board]
public sealed class BookSpawnerComponent : IComponent
{
    public override string ToString() => "BookSpawner";
}
