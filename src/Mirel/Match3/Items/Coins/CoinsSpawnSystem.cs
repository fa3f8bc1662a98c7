using Entities;
using Match3.Infrastructure;

namespace Match3.ECS.Systems;

public sealed class CoinsSpawnSystem : ISystem
{
    public CoinsSpawnSystem(Contexts contexts, LevelConfig levelConfig, FallingModel falling, IRandomProvider random)
    {
    }
}
