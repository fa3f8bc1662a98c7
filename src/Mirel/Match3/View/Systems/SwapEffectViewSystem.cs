using Entities;

namespace Match3.ECS.Systems;

public sealed class SwapEffectViewSystem : ISystem
{
    public SwapEffectViewSystem(Contexts contexts)
    {
    }
}
