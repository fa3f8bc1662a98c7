using Entities;

namespace Match3.ECS.Systems;

public sealed class RebornEmptyBoosterSystem : ISystem
{
    public RebornEmptyBoosterSystem(Contexts contexts)
    {
    }
}
