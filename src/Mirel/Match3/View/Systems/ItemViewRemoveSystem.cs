using Entities;

namespace Match3.ECS.Systems;

public sealed class ItemViewRemoveSystem : ISystem
{
    public ItemViewRemoveSystem(Contexts contexts)
    {
    }
}
