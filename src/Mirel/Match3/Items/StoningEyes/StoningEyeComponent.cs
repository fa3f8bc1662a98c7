namespace Match3.ECS.Components.Items.Elements;

[Items]
public sealed class StoningEyeComponent : IComponent
{
    public int Id;
    public IntVector2 Direction;

    public override string ToString() => $"Eye '{Direction}";
}
