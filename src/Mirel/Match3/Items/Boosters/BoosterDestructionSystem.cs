using Entities;

namespace Match3.ECS.Systems;

public sealed class BoosterDestructionSystem : ISystem
{
    public BoosterDestructionSystem(Contexts contexts, M3Settings settings)
    {
    }
}
