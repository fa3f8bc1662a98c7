using Entities;

namespace Match3.ECS.Systems;

public sealed class CheckTargetsReachedSystem : ISystem
{
    public CheckTargetsReachedSystem(Contexts contexts)
    {
    }
}
