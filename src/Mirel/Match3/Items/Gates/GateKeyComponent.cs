namespace Match3.ECS.Components.Items.Elements;

[Items]
public sealed class GateKeyComponent : IComponent
{
    public override string ToString() => "Key";
}
