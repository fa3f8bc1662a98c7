using Entities;

namespace Match3.ECS.Systems;

public sealed class MatchedItemArrivedSystem : ISystem
{
    public MatchedItemArrivedSystem(Contexts contexts)
    {
    }
}
