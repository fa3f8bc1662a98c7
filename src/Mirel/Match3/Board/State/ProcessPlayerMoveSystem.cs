using Entities;

namespace Match3.ECS.Systems;

public sealed class ProcessPlayerMoveSystem : ISystem
{
    public ProcessPlayerMoveSystem(Contexts contexts, int moves)
    {
    }
}
