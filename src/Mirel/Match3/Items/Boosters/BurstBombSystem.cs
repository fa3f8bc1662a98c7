using Entities;

namespace Match3.ECS.Systems;

public sealed class BurstBombSystem : ISystem
{
    public BurstBombSystem(Contexts contexts, M3Settings settings)
    {
    }
}
