using Entities;
using Match3.ECS.Spawn;

namespace Match3.ECS.Systems;

public sealed class DestroyBarrelSystem : ISystem
{
    public DestroyBarrelSystem(Contexts contexts, RandomGemSpawner gemSpawner, M3Settings settings)
    {
    }
}
