using Entities;

namespace Match3.ECS.Systems;

public sealed class DestroyBarrelSystem : ISystem
{
    public DestroyBarrelSystem(Contexts contexts, RandomGemSpawner gemSpawner, M3Settings settings)
    {
    }
}
