using Entities;

namespace Match3.ECS.Systems;

public sealed class CellOccupyByAmethystSystem : ISystem
{
    public CellOccupyByAmethystSystem(Contexts contexts, M3Settings settings)
    {
    }
}
