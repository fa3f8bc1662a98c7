using Entities;

namespace Match3.ECS.Systems;

public sealed class FrogJumpViewSystem : ISystem
{
    public FrogJumpViewSystem(Contexts contexts)
    {
    }
}
