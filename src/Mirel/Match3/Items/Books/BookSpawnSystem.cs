using Entities;

namespace Match3.ECS.Systems;

public sealed class BookSpawnSystem : ISystem
{
    public BookSpawnSystem(Contexts contexts, FallingModel falling, IRandomProvider random)
    {
    }
}
