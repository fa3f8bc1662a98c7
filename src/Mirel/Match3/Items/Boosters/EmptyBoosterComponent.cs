namespace Match3.ECS.Components.Items.Elements;

[Items]
public sealed class EmptyBoosterComponent : IComponent
{
    public MidItemType Reborn;

    public override string ToString() => $"Empty'{Reborn}";
}
