using Entities;
using Match3.Infrastructure;

namespace Match3.ECS.Systems;

public sealed class DestroyCauldronSystem : ISystem
{
    public DestroyCauldronSystem(Contexts contexts, M3Settings settings, LevelConfig levelConfig)
    {
    }
}
