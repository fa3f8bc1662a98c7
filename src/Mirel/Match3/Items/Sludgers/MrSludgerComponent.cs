/*
 * A flag without data that makes a front item a sludger.
 */
namespace Match3.ECS.Components.Items.Elements;

[FrontItems]
public sealed class MrSludgerComponent : IComponent
{
    public override string ToString() => "MrSludger";
}
