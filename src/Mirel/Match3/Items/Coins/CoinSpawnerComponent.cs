/*
 * Marks a board cell that CoinsSpawnSystem fills with coins.
 */
namespace Match3.ECS.Components.Board;

[Board]
public sealed class CoinSpawnerComponent : IComponent
{
    public override string ToString() => "CoinSpawner";
}
