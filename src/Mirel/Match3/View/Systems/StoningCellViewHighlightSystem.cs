using Entities;

namespace Match3.ECS.Systems;

public sealed class StoningCellViewHighlightSystem : ISystem
{
    public StoningCellViewHighlightSystem(Contexts contexts)
    {
    }
}
