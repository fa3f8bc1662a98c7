/*
 * Marks an item as a gem; its colour is kept in a separate component.
 */
namespace Match3.ECS.Components.Items.Elements;

[Items]
public sealed class GemComponent : IComponent
{
    public override string ToString() => "Gem";
}
