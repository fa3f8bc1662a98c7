using Entities;

namespace Match3.ECS.Systems;

public sealed class RecordSwapsSystem : ISystem
{
    public RecordSwapsSystem(Contexts contexts, IPersistenceProvider persistence)
    {
    }
}
