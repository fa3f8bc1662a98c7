using Entities;

namespace Match3.ECS.Systems;

public sealed class ProcessDelaySystem : ISystem
{
    public ProcessDelaySystem(Contexts contexts)
    {
    }
}
