using Entities;

namespace Match3.ECS.Systems;

public sealed class ItemsSwapBackSystem : ISystem
{
    public ItemsSwapBackSystem(Contexts contexts, M3Settings settings)
    {
    }
}
