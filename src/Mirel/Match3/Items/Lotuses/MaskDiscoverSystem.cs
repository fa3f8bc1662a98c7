using Entities;

namespace Match3.ECS.Systems;

public sealed class MaskDiscoverSystem : ISystem
{
    public MaskDiscoverSystem(Contexts contexts)
    {
    }
}
