using Entities;

namespace Match3.ECS.Systems.BonusTime;

public sealed class SpendRemainingMovesSystem : ISystem
{
    public SpendRemainingMovesSystem(Contexts contexts, IRandomProvider random, M3Settings settings)
    {
    }
}
