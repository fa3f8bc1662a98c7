using Entities;

namespace Match3.ECS.Systems;

public sealed class ItemCoverByBlockerSystem : ISystem
{
    public ItemCoverByBlockerSystem(Contexts contexts)
    {
    }
}
