using Entities;

namespace Match3.ECS.Systems;

public sealed class GateDestructionSystem : ISystem
{
    public GateDestructionSystem(Contexts contexts)
    {
    }
}
