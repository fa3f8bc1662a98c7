using Entities;

namespace Match3.ECS.Systems;

public sealed class BoosterDestroyOnDeselectSystem : ISystem
{
    public BoosterDestroyOnDeselectSystem(Contexts contexts)
    {
    }
}
