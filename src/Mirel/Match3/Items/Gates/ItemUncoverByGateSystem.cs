using Entities;

namespace Match3.ECS.Systems;

public sealed class ItemUncoverByGateSystem : ISystem
{
    public ItemUncoverByGateSystem(Contexts contexts)
    {
    }
}
