using Entities;

namespace Match3.ECS.Systems;

public sealed class StoningCellsRefreshSystem : ISystem
{
    public StoningCellsRefreshSystem(Contexts contexts)
    {
    }
}
