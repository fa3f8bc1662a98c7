using Entities;

namespace Match3.ECS.Systems;

public sealed class ItemsSwapSystem : ISystem
{
    public ItemsSwapSystem(Contexts contexts, M3Settings settings)
    {
    }
}
