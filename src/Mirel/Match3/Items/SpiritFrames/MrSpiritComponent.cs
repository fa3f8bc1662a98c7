namespace Match3.ECS.Components.Items.Elements;

[FrontItems]
public sealed class MrSpiritComponent : IComponent
{
    public override string ToString() => "MrSpirit";
}
