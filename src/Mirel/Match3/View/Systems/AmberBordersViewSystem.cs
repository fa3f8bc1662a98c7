using Entities;

namespace Match3.ECS.Systems;

public sealed class AmberBordersViewSystem : ISystem
{
    public AmberBordersViewSystem(Contexts contexts)
    {
    }
}
