using Entities;

namespace Match3.ECS.Systems;

public sealed class HandleMatchSystem : ISystem
{
    public HandleMatchSystem(Contexts contexts, M3Settings settings)
    {
    }
}
