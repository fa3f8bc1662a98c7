namespace Match3.ECS.Components.Items;

[FrontItems]
public sealed class SpiritEscapeMovingComponent : IComponent
{
    public override string ToString() => "spirit escape";
}
