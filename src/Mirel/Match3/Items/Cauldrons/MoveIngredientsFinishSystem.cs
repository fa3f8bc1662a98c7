using Entities;

namespace Match3.ECS.Systems;

public sealed class MoveIngredientsFinishSystem : ISystem
{
    public MoveIngredientsFinishSystem(Contexts contexts)
    {
    }
}
