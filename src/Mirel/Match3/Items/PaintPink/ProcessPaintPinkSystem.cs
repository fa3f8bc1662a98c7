using Entities;

namespace Match3.ECS.Systems;

public sealed class ProcessPaintPinkSystem : ISystem
{
    public ProcessPaintPinkSystem(Contexts contexts)
    {
    }
}
