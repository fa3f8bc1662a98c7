using Entities;

namespace Match3.ECS.Systems;

public sealed class FlyItemToLanternSystem : ISystem
{
    public FlyItemToLanternSystem(Contexts contexts)
    {
    }
}
