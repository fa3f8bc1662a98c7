using Entities;

namespace Match3.ECS.Systems;

public sealed class RecordBoosterDestroyByDeselectSystem : ISystem
{
    public RecordBoosterDestroyByDeselectSystem(Contexts contexts, IPersistenceProvider persistence)
    {
    }
}
