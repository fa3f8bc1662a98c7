using Entities;

namespace Match3.ECS.Systems;

public sealed class CofferActivateSystem : ISystem
{
    public CofferActivateSystem(Contexts contexts, IRandomProvider random, M3Settings settings)
    {
    }
}
