using Entities;
using Match3.Infrastructure;

namespace Match3.ECS.Systems;

public sealed class CreateBoardSystem : ISystem
{
    public CreateBoardSystem(Contexts contexts, LevelConfig levelConfig, PortalsModel portals, FallingModel falling)
    {
    }
}
