using Entities;

namespace Match3.ECS.Systems;

public sealed class ProcessDevelopClickSystem : ISystem
{
    public ProcessDevelopClickSystem(Contexts contexts)
    {
    }
}
