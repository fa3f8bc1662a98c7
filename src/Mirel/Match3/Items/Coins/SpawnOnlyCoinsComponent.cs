/*
 * While set, CoinsSpawnSystem makes one-life coins at free generic spawners, uncounted.
 */
namespace Match3.ECS.Components.State;

[State, Unique]
public sealed class SpawnOnlyCoinsComponent : IComponent
{
    public override string ToString() => "Spawn Only Coins";
}
