using Entities;

namespace Match3.ECS.Systems;

public sealed class PrepareInGameBoostersInjectionSystem : ISystem
{
    public PrepareInGameBoostersInjectionSystem(Contexts contexts, IRandomProvider random, M3Settings settings)
    {
    }
}
