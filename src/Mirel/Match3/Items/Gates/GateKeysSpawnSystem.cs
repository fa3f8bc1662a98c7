using Entities;
using Match3.ECS.Spawn;

namespace Match3.ECS.Systems;

public sealed class GateKeysSpawnSystem : ISystem
{
    public GateKeysSpawnSystem(Contexts contexts, FallingModel falling, RandomGateKeySpawner gateKeySpawner, IRandomProvider random)
    {
    }
}
