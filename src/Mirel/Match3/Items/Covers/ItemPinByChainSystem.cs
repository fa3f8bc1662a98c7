using Entities;

namespace Match3.ECS.Systems;

public sealed class ItemPinByChainSystem : ISystem
{
    public ItemPinByChainSystem(Contexts contexts)
    {
    }
}
