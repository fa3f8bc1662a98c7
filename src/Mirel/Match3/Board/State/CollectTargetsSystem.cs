using Entities;

namespace Match3.ECS.Systems;

public sealed class CollectTargetsSystem : ISystem
{
    public CollectTargetsSystem(Contexts contexts)
    {
    }
}
