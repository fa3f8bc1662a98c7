using Entities;

namespace Match3.ECS.Systems;

public sealed class DestroyExplosionsSystem : ISystem
{
    public DestroyExplosionsSystem(Contexts contexts)
    {
    }
}
