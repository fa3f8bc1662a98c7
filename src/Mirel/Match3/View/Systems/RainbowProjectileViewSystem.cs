using Entities;

namespace Match3.ECS.Systems;

public sealed class RainbowProjectileViewSystem : ISystem
{
    public RainbowProjectileViewSystem(Contexts contexts)
    {
    }
}
