using Entities;

namespace Match3.ECS.Systems;

public sealed class ItemViewFallingEffectSystem : ISystem
{
    public ItemViewFallingEffectSystem(Contexts contexts)
    {
    }
}
