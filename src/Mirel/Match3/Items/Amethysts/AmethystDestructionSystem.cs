using Entities;

namespace Match3.ECS.Systems;

public sealed class AmethystDestructionSystem : ISystem
{
    public AmethystDestructionSystem(Contexts contexts, IRandomProvider random)
    {
    }
}
