using Entities;

namespace Match3.ECS.Systems;

public sealed class ClearSpawnedSystem : ISystem
{
    public ClearSpawnedSystem(Contexts contexts)
    {
    }
}
