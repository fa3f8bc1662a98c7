using Entities;

namespace Match3.ECS.Systems;

public sealed class BurstNSpreadViewAddSystem : ISystem
{
    public BurstNSpreadViewAddSystem(Contexts contexts)
    {
    }
}
