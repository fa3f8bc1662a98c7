using Entities;

namespace Match3.ECS.Systems;

public sealed class HoldDarknessExpansionSystem : ISystem
{
    public HoldDarknessExpansionSystem(Contexts contexts)
    {
    }
}
