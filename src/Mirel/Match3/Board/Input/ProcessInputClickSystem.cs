using Entities;

namespace Match3.ECS.Systems.Input;

public sealed class ProcessInputClickSystem : ISystem
{
    public ProcessInputClickSystem(Contexts contexts)
    {
    }
}
