using Entities;

namespace Match3.ECS.Systems;

public sealed class StoningCellViewAddSystem : ISystem
{
    public StoningCellViewAddSystem(Contexts contexts)
    {
    }
}
