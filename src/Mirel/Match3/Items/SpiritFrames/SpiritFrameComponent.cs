namespace Match3.ECS.Components.Items.Elements;

[FrontItems]
public sealed class SpiritFrameComponent : IComponent
{
    public override string ToString() => "Frame";
}
