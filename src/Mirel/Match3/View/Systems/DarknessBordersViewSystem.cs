using Entities;

namespace Match3.ECS.Systems;

public sealed class DarknessBordersViewSystem : ISystem
{
    public DarknessBordersViewSystem(Contexts contexts)
    {
    }
}
