using Entities;

namespace Match3.ECS.Systems;

public sealed class SpawnBoosterFromRainbowHighlightedSystem : ISystem
{
    public SpawnBoosterFromRainbowHighlightedSystem(Contexts contexts, M3Settings settings, IRandomProvider random)
    {
    }
}
