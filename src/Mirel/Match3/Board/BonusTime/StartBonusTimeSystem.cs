using Entities;

namespace Match3.ECS.Systems.BonusTime;

public sealed class StartBonusTimeSystem : ISystem
{
    public StartBonusTimeSystem(Contexts contexts, IRandomProvider random, IReadOnlyList<IElementBordersBuilder> borders, M3Settings settings)
    {
    }
}
