/*
 * Carries the cell that a projectile sent by a rainbow heads for.
 */
namespace Match3.ECS.Components.Reactions;

[Reactions]
public sealed class RainbowProjectileComponent : IComponent
{
    public IntVector2 Target;

    public override string ToString() => $"RainbowProjectile[{Target}]";
}
