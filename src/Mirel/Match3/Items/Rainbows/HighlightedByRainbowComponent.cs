/*
 * A flag without data, set on items a rainbow has reached.
 */
namespace Match3.ECS.Components.Items;

[Items]
public sealed class HighlightedByRainbowComponent : IComponent
{
    public override string ToString() => "rainbow highlight";
}
