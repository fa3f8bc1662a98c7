/*
 * Marks a path tile; its direction leads to the next cell.
 */
namespace Match3.ECS.Components.Items.Elements;

[BackItems]
public sealed class CauldronGuideComponent : IComponent
{
    public Direction4 Direction;

    public override string ToString() => "CauldronGuide";
}
