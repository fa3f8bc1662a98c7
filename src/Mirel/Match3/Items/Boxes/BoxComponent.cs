namespace Match3.ECS.Components.Items.Elements;

[FrontItems]
public sealed class BoxComponent : IComponent
{
    public override string ToString() => "Box";
}
