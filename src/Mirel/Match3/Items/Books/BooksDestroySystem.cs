using Entities;

namespace Match3.ECS.Systems;

public sealed class BooksDestroySystem : ISystem
{
    public BooksDestroySystem(Contexts contexts, M3Settings settings)
    {
    }
}
