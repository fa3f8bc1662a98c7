using Entities;

namespace Match3.ECS.Systems;

public sealed class ItemUncoverByBlockerSystem : ISystem
{
    public ItemUncoverByBlockerSystem(Contexts contexts)
    {
    }
}
