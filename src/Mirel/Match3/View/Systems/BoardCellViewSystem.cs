using Entities;

namespace Match3.ECS.Systems;

public sealed class BoardCellViewSystem : ISystem
{
    public BoardCellViewSystem(Contexts contexts)
    {
    }
}
