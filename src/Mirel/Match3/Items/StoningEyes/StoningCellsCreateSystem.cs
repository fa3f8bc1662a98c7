using Entities;

namespace Match3.ECS.Systems;

public sealed class StoningCellsCreateSystem : ISystem
{
    public StoningCellsCreateSystem(Contexts contexts)
    {
    }
}
