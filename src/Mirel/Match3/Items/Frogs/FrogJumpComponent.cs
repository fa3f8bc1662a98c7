namespace Match3.ECS.Components.Reactions;

[Reactions]
public sealed class FrogJumpComponent : IComponent
{
    public override string ToString() => "FrogJump";
}
