using Entities;

namespace Match3.ECS.Systems;

public sealed class ProcessMovesCountSystem : ISystem
{
    public ProcessMovesCountSystem(Contexts contexts)
    {
    }
}
