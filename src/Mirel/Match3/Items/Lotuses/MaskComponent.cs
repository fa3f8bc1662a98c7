namespace Match3.ECS.Components.Items.Elements;

[BackItems]
public sealed class MaskComponent : IComponent
{
    public override string ToString() => "Mask";
}
