/*
 * Marks a board cell as a hat; Index is the zero-based place in LevelConfig.HatsParams.
 */
namespace Match3.ECS.Components.Board;

[Board]
public sealed class HatSpawnerComponent : IComponent
{
    public int Index;

    public override string ToString() => $"HatSpawn'{Index}";
}
