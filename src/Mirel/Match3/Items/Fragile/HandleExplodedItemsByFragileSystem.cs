using Entities;

namespace Match3.ECS.Systems;

public sealed class HandleExplodedItemsByFragileSystem : ISystem
{
    public HandleExplodedItemsByFragileSystem(Contexts contexts, M3Settings settings)
    {
    }
}
