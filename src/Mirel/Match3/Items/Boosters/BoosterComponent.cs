namespace Match3.ECS.Components.Items.Elements;

[Items]
public sealed class BoosterComponent : IComponent
{
    public BoosterType Type;

    public override string ToString() => Type.ToString();
}
