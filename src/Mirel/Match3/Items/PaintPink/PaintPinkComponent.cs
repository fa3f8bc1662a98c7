namespace Match3.ECS.Components.Board;

[Board]
public sealed class PaintPinkComponent : IComponent
{
    public override string ToString() => "PaintPink";
}
