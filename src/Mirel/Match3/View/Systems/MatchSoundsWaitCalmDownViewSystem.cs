using Entities;

namespace Match3.ECS.Systems;

public sealed class MatchSoundsWaitCalmDownViewSystem : ISystem
{
    public MatchSoundsWaitCalmDownViewSystem(Contexts contexts)
    {
    }
}
