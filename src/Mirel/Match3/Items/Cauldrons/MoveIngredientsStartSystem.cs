using Entities;

namespace Match3.ECS.Systems;

public sealed class MoveIngredientsStartSystem : ISystem
{
    public MoveIngredientsStartSystem(Contexts contexts)
    {
    }
}
