/*
 * Marks a cover as a chain; it holds no data itself.
 */
namespace Match3.ECS.Components.Items.Elements;

[FrontItems]
public sealed class ChainComponent : IComponent
{
    public override string ToString() => "Chain";
}
