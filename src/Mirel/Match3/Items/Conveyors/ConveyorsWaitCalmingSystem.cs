using Entities;

namespace Match3.ECS.Systems;

public sealed class ConveyorsWaitCalmingSystem : ISystem
{
    public ConveyorsWaitCalmingSystem(Contexts contexts)
    {
    }
}
