namespace Match3.ECS.Components.Board;

[Board]
public sealed class BookCollectorComponent : IComponent
{
    public override string ToString() => "BookCollector";
}
