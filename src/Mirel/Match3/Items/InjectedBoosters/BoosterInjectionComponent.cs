/*
 * Holds which booster a reaction entity brings to its cell.
 */
namespace Match3.ECS.Components.Reactions;

[Reactions]
public sealed class BoosterInjectionComponent : IComponent
{
    public BoosterType Type;

    public override string ToString() => $"BoosterInjection: {Type}";
}
