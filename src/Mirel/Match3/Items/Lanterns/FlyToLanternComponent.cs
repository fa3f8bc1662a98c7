namespace Match3.ECS.Components.Reactions;

[Items]
public sealed class FlyToLanternComponent : IComponent
{
    public IntVector2 LanternPosition;

    public override string ToString() => $"fly to lantern in position: {LanternPosition}";
}
