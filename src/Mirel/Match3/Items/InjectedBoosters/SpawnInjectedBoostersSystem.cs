using Entities;

namespace Match3.ECS.Systems;

public sealed class SpawnInjectedBoostersSystem : ISystem
{
    public SpawnInjectedBoostersSystem(Contexts contexts)
    {
    }
}
