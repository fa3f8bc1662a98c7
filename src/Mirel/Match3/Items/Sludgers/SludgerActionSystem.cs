using Entities;

namespace Match3.ECS.Systems;

public sealed class SludgerActionSystem : ISystem
{
    public SludgerActionSystem(Contexts contexts, IRandomProvider random, M3Settings settings, PortalsModel portals, FallingModel falling)
    {
    }
}
