namespace Match3.ECS.Components.ItemsElements;

[FrontItems]
public sealed class LanternComponent : IComponent
{
    public ElementColor Color;
    public int Order;

    public override string ToString() => $"Lantern'{Order} for: {Color}";
}
