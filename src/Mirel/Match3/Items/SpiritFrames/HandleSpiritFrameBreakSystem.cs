using Entities;

namespace Match3.ECS.Systems;

public sealed class HandleSpiritFrameBreakSystem : ISystem
{
    public HandleSpiritFrameBreakSystem(Contexts contexts, M3Settings settings, FallingModel falling, PortalsModel portals, IRandomProvider random)
    {
    }
}
