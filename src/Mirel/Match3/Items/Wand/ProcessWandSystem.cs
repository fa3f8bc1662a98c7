using Entities;

namespace Match3.ECS.Systems;

public sealed class ProcessWandSystem : ISystem
{
    public ProcessWandSystem(Contexts contexts, M3Settings settings, IPersistenceProvider persistence)
    {
    }
}
