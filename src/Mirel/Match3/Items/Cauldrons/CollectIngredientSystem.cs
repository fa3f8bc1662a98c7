using Entities;

namespace Match3.ECS.Systems;

public sealed class CollectIngredientSystem : ISystem
{
    public CollectIngredientSystem(Contexts contexts)
    {
    }
}
