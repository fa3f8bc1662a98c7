using Entities;

namespace Match3.ECS.Systems;

public sealed class ItemsMoveInStoningCellsSystem : ISystem
{
    public ItemsMoveInStoningCellsSystem(Contexts contexts)
    {
    }
}
