using Entities;
using Match3.Infrastructure;

namespace Match3.ECS.Systems;

public sealed class HatSpawnSystem : ISystem
{
    public HatSpawnSystem(Contexts contexts, LevelConfig levelConfig, FallingModel falling, IRandomProvider random)
    {
    }
}
