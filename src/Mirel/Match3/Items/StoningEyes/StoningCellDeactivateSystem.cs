using Entities;

namespace Match3.ECS.Systems;

public sealed class StoningCellDeactivateSystem : ISystem
{
    public StoningCellDeactivateSystem(Contexts contexts)
    {
    }
}
