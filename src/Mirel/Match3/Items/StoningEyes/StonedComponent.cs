namespace Match3.ECS.Components;

[BackItems, Items]
public sealed class StonedComponent : IComponent
{
    public int Value;

    public override string ToString() => $"stoned[{Value}]";
}
