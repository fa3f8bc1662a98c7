using Entities;

namespace Match3.ECS.Systems;

public sealed class MovingSystem : ISystem
{
    public MovingSystem(Contexts contexts)
    {
    }
}
