using Entities;

namespace Match3.ECS.Systems;

public sealed class ProcessDestroyingSystem : ISystem
{
    public ProcessDestroyingSystem(Contexts contexts)
    {
    }
}
