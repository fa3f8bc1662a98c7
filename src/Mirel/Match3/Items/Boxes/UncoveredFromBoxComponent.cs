/*
 * A bare marker: its presence on an item is all it says.
 */
namespace Match3.ECS.Components.Items;

[Items]
public sealed class UncoveredFromBoxComponent : IComponent
{
    public override string ToString() => "uncovered from Box";
}
