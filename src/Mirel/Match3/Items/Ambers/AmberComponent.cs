namespace Match3.ECS.Components.Items.Elements;

[FrontItems]
public sealed class AmberComponent : IComponent
{
    public override string ToString() => "Amber";
}
