using Entities;

namespace Match3.ECS.Systems;

public sealed class ScaleItemOnDiscoverSystem : ISystem
{
    public ScaleItemOnDiscoverSystem(Contexts contexts)
    {
    }
}
