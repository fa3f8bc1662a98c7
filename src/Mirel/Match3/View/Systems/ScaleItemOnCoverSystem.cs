using Entities;

namespace Match3.ECS.Systems;

public sealed class ScaleItemOnCoverSystem : ISystem
{
    public ScaleItemOnCoverSystem(Contexts contexts)
    {
    }
}
