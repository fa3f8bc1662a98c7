/*
 * Links an explosion to the cell of the rainbow that caused it.
 */
namespace Match3.ECS.Components.Reactions;

[Reactions]
public sealed class RainbowTargetComponent : IComponent
{
    public IntVector2 SourcePosition;

    public override string ToString() => $"rainbow target, from {SourcePosition}";
}
