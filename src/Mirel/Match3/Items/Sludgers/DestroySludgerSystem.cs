using Entities;

namespace Match3.ECS.Systems;

public sealed class DestroySludgerSystem : ISystem
{
    public DestroySludgerSystem(Contexts contexts, M3Settings settings)
    {
    }
}
