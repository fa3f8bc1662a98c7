using Entities;

namespace Match3.ECS.Systems;

public sealed class StoningCellActivateSystem : ISystem
{
    public StoningCellActivateSystem(Contexts contexts)
    {
    }
}
