using Entities;

namespace Match3.ECS.Systems;

public sealed class NotifyMoveAvailabilityChangedSystem : ISystem
{
    public NotifyMoveAvailabilityChangedSystem(Contexts contexts)
    {
    }
}
