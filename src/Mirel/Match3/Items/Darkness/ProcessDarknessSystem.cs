using Entities;

namespace Match3.ECS.Systems;

public sealed class ProcessDarknessSystem : ISystem
{
    public ProcessDarknessSystem(Contexts contexts, IRandomProvider random, PortalsModel portals, FallingModel falling)
    {
    }
}
