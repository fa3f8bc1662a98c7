using Entities;

namespace Match3.ECS.Systems;

public sealed class StoningCellViewRemoveSystem : ISystem
{
    public StoningCellViewRemoveSystem(Contexts contexts)
    {
    }
}
