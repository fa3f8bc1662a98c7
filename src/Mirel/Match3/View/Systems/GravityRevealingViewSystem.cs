using Entities;

namespace Match3.ECS.Systems;

public sealed class GravityRevealingViewSystem : ISystem
{
    public GravityRevealingViewSystem(Contexts contexts)
    {
    }
}
