using Entities;

namespace Match3.ECS.Systems;

public sealed class DestroyEntitySystem : ISystem
{
    public DestroyEntitySystem(Contexts contexts)
    {
    }
}
