using Entities;

namespace Match3.ECS.Systems;

public sealed class BoosterDestroyOnSwapSystem : ISystem
{
    public BoosterDestroyOnSwapSystem(Contexts contexts)
    {
    }
}
