using Entities;

namespace Match3.ECS.Systems;

public sealed class BurstDoubleRainbowSystem : ISystem
{
    public BurstDoubleRainbowSystem(Contexts contexts, M3Settings settings)
    {
    }
}
