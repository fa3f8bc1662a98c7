using Entities;

namespace Match3.ECS.Systems;

public sealed class RainbowSpreadSystem : ISystem
{
    public RainbowSpreadSystem(Contexts contexts, IRandomProvider random, M3Settings settings)
    {
    }
}
