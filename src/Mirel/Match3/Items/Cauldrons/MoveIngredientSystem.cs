using Entities;

namespace Match3.ECS.Systems;

public sealed class MoveIngredientSystem : ISystem
{
    public MoveIngredientSystem(Contexts contexts, IRandomProvider random, M3Settings settings)
    {
    }
}
