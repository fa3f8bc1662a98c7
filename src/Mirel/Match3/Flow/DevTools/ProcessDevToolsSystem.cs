using Entities;

namespace Match3.ECS.Systems;

public sealed class ProcessDevToolsSystem : ISystem
{
    public ProcessDevToolsSystem(Contexts contexts)
    {
    }
}
