using Entities;

namespace Match3.ECS.Systems;

public sealed class BoostersMergeSystem : ISystem
{
    public BoostersMergeSystem(Contexts contexts, IPersistenceProvider persistence, M3Settings settings)
    {
    }
}
