using Entities;

namespace Match3.ECS.Systems.Input;

public sealed class ProcessInputDragSystem : ISystem
{
    public ProcessInputDragSystem(Contexts contexts)
    {
    }
}
