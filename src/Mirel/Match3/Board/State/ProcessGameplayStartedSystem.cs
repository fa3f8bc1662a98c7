using Entities;

namespace Match3.ECS.Systems;

public sealed class ProcessGameplayStartedSystem : ISystem
{
    public ProcessGameplayStartedSystem(Contexts contexts, IPersistenceProvider persistence)
    {
    }
}
