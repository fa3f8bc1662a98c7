namespace Match3.ECS.Components.Reactions;

[Reactions]
public sealed class EyeOffComponent : IComponent
{
    public override string ToString() => "eye off";
}
