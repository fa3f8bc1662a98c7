using Entities;

namespace Match3.ECS.Systems;

public sealed class MatchImpulsesViewSystem : ISystem
{
    public MatchImpulsesViewSystem(Contexts contexts)
    {
    }
}
