using Entities;

namespace Match3.ECS.Systems;

public sealed class HandleExplosionsSystem : ISystem
{
    public HandleExplosionsSystem(Contexts contexts, M3Settings settings)
    {
    }
}
