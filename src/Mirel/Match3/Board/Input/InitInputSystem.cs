using Entities;

namespace Match3.ECS.Systems.Input;

public sealed class InitInputSystem : ISystem
{
    public InitInputSystem(Contexts contexts)
    {
    }
}
