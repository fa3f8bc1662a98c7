using Entities;

namespace Match3.ECS.Systems;

public sealed class ItemViewMoveSystem : ISystem
{
    public ItemViewMoveSystem(Contexts contexts)
    {
    }
}
