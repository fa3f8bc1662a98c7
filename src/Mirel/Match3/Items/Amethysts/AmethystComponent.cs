namespace Match3.ECS.Components.Items.Elements;

[FrontItems]
public sealed class AmethystComponent : IComponent
{
    public override string ToString() => "Amethyst";
}
