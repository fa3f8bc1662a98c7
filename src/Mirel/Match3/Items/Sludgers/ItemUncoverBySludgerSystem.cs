using Entities;

namespace Match3.ECS.Systems;

public sealed class ItemUncoverBySludgerSystem : ISystem
{
    public ItemUncoverBySludgerSystem(Contexts contexts)
    {
    }
}
