using Entities;

namespace Match3.ECS.Systems;

public sealed class MatchingCompleteSystem : ISystem
{
    public MatchingCompleteSystem(Contexts contexts, M3Settings settings)
    {
    }
}
