using Entities;

namespace Match3.ECS.Systems;

public sealed class ProcessConveyorsSystem : ISystem
{
    public ProcessConveyorsSystem(Contexts contexts, M3Settings settings)
    {
    }
}
