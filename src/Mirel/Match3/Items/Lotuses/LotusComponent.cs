namespace Match3.ECS.Components.Items.Elements;

[Items]
public sealed class LotusComponent : IComponent
{
    public override string ToString() => "Lotus";
}
