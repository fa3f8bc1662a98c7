using Entities;

namespace Match3.ECS.Systems;

public sealed class GemsSpawnSystem : ISystem
{
    public GemsSpawnSystem(Contexts contexts, FallingModel falling, IRandomProvider random)
    {
    }
}
