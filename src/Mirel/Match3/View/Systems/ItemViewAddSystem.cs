using Entities;

namespace Match3.ECS.Systems;

public sealed class ItemViewAddSystem : ISystem
{
    public ItemViewAddSystem(Contexts contexts)
    {
    }
}
