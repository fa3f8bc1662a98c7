/*
 * A flag without data for the explosion at a rainbow's cell.
 */
namespace Match3.ECS.Components.Reactions;

[Reactions]
public sealed class RainbowExplosionSourceComponent : IComponent
{
    public override string ToString() => "rainbow explosion source";
}
