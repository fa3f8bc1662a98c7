using Entities;

namespace Match3.ECS.Systems;

public sealed class WallsViewSystem : ISystem
{
    public WallsViewSystem(Contexts contexts)
    {
    }
}
