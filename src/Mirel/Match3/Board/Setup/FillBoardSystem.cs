using Entities;
using Match3.Infrastructure;

namespace Match3.ECS.Systems;

public sealed class FillBoardSystem : ISystem
{
    public FillBoardSystem(Contexts contexts, IRandomProvider random, LevelConfig levelConfig, RandomGemSpawner gemSpawner, RandomGateKeySpawner gateKeySpawner)
    {
    }
}
