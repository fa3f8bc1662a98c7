using Entities;

namespace Match3.ECS.Systems;

public sealed class GatesBordersViewSystem : ISystem
{
    public GatesBordersViewSystem(Contexts contexts)
    {
    }
}
