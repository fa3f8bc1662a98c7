using Entities;

namespace Match3.ECS.Systems;

public sealed class LanternCandleFireSystem : ISystem
{
    public LanternCandleFireSystem(Contexts contexts)
    {
    }
}
