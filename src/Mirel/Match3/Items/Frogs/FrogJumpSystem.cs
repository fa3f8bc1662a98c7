using Entities;

namespace Match3.ECS.Systems;

public sealed class FrogJumpSystem : ISystem
{
    public FrogJumpSystem(Contexts contexts, IRandomProvider random, FallingModel falling, M3Settings settings)
    {
    }
}
