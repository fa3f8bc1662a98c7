using Entities;

namespace Match3.ECS.Systems;

public sealed class ItemUnpinByChainSystem : ISystem
{
    public ItemUnpinByChainSystem(Contexts contexts)
    {
    }
}
