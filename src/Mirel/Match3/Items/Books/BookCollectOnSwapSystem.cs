using Entities;

namespace Match3.ECS.Systems;

public sealed class BookCollectOnSwapSystem : ISystem
{
    public BookCollectOnSwapSystem(Contexts contexts)
    {
    }
}
