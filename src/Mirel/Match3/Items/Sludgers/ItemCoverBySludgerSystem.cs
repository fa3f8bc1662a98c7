using Entities;

namespace Match3.ECS.Systems;

public sealed class ItemCoverBySludgerSystem : ISystem
{
    public ItemCoverBySludgerSystem(Contexts contexts)
    {
    }
}
