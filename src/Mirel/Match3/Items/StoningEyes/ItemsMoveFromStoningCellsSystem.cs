using Entities;

namespace Match3.ECS.Systems;

public sealed class ItemsMoveFromStoningCellsSystem : ISystem
{
    public ItemsMoveFromStoningCellsSystem(Contexts contexts)
    {
    }
}
