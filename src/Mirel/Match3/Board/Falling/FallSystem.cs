using Entities;

namespace Match3.ECS.Systems;

public sealed class FallSystem : ISystem
{
    public FallSystem(Contexts contexts, M3Settings settings, IRandomProvider random, FallingModel falling, PortalsModel portals, RandomProviderSpy? randomSpy)
    {
    }
}
