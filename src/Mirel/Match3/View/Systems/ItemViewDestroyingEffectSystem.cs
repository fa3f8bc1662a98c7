using Entities;

namespace Match3.ECS.Systems;

public sealed class ItemViewDestroyingEffectSystem : ISystem
{
    public ItemViewDestroyingEffectSystem(Contexts contexts)
    {
    }
}
