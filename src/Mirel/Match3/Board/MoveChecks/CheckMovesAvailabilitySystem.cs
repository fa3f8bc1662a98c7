using Entities;

namespace Match3.ECS.Systems;

public sealed class CheckMovesAvailabilitySystem : ISystem
{
    public CheckMovesAvailabilitySystem(Contexts contexts, IRandomProvider random, M3Settings settings)
    {
    }
}
