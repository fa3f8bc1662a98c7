using Entities;

namespace Match3.ECS.Systems;

public sealed class InjectStartBoostersSystem : ISystem
{
    public InjectStartBoostersSystem(Contexts contexts, M3Settings settings, IRandomProvider random, LevelRunParams runParams)
    {
    }
}
