using Entities;

namespace Match3.ECS.Systems;

public sealed class InitConveyorsSystem : ISystem
{
    public InitConveyorsSystem(Contexts contexts)
    {
    }
}
