/*
 * A flag without data that makes a back item sludge.
 */
namespace Match3.ECS.Components.Items.Elements;

[BackItems]
public sealed class SludgeComponent : IComponent
{
    public override string ToString() => "Sludge";
}
