using Entities;

namespace Match3.ECS.Systems;

public sealed class LotusDiscoverSystem : ISystem
{
    public LotusDiscoverSystem(Contexts contexts)
    {
    }
}
