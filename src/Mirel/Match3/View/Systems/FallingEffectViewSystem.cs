using Entities;

namespace Match3.ECS.Systems;

public sealed class FallingEffectViewSystem : ISystem
{
    public FallingEffectViewSystem(Contexts contexts)
    {
    }
}
