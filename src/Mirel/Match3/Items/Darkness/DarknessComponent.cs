namespace Match3.ECS.Components.Items.Elements;

[FrontItems]
public sealed class DarknessComponent : IComponent
{
    public override string ToString() => "Darkness";
}
