using Entities;

namespace Match3.ECS.Systems;

public sealed class ExplosionViewAddSystem : ISystem
{
    public ExplosionViewAddSystem(Contexts contexts)
    {
    }
}
