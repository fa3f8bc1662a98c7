using Entities;

namespace Match3.ECS.Systems;

public sealed class StoningCellsRemoveByEyeSystem : ISystem
{
    public StoningCellsRemoveByEyeSystem(Contexts contexts)
    {
    }
}
