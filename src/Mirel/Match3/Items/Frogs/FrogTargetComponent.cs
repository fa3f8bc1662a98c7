namespace Match3.ECS.Components.Reactions;

[Reactions]
public sealed class FrogTargetComponent : IComponent
{
    public IntVector2 SourcePosition;

    public override string ToString() => $"FrogTarget: {SourcePosition}";
}
