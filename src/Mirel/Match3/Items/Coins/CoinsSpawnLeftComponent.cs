/*
 * Holds how many coins the generic spawners may still drop.
 */
namespace Match3.ECS.Components.State;

[State, Unique]
public sealed class CoinsSpawnLeftComponent : IComponent
{
    public int Value;

    public override string ToString() => $"Coins Spawn Left: {Value}";
}
