using Entities;

namespace Match3.ECS.Systems.BonusTime;

public sealed class ExplodeOtherBoostersSystem : ISystem
{
    public ExplodeOtherBoostersSystem(Contexts contexts, IRandomProvider random, M3Settings settings)
    {
    }
}
