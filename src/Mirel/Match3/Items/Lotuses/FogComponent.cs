namespace Match3.ECS.Components.Items.Elements;

[BackItems]
public sealed class FogComponent : IComponent
{
    public override string ToString() => "Fog";
}
