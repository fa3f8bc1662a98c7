using Entities;

namespace Match3.ECS.Systems;

public sealed class CompleteSwapOnItemLockedSystem : ISystem
{
    public CompleteSwapOnItemLockedSystem(Contexts contexts)
    {
    }
}
