using Entities;

namespace Match3.ECS.Systems;

public sealed class SpawnBoosterFromMatchSystem : ISystem
{
    public SpawnBoosterFromMatchSystem(Contexts contexts)
    {
    }
}
