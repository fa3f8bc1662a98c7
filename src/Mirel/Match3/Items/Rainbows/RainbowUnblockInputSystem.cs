using Entities;

namespace Match3.ECS.Systems;

public sealed class RainbowUnblockInputSystem : ISystem
{
    public RainbowUnblockInputSystem(Contexts contexts)
    {
    }
}
