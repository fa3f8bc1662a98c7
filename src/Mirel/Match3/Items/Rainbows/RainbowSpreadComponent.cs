/*
 * Tells RainbowSpreadSystem which items to reach and what booster to make, if any.
 */
namespace Match3.ECS.Components.Reactions;

[Reactions]
public sealed class RainbowSpreadComponent : IComponent
{
    public SpreadTarget Target;
    public BoosterType Spawn;

    public override string ToString() => $"RainbowSpread[{Target}->{Spawn}]";
}
