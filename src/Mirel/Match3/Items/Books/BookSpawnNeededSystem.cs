using Entities;

namespace Match3.ECS.Systems;

public sealed class BookSpawnNeededSystem : ISystem
{
    public BookSpawnNeededSystem(Contexts contexts)
    {
    }
}
