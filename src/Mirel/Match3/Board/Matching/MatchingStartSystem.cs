using Entities;

namespace Match3.ECS.Systems;

public sealed class MatchingStartSystem : ISystem
{
    public MatchingStartSystem(Contexts contexts)
    {
    }
}
