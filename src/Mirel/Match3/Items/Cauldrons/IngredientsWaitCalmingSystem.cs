using Entities;

namespace Match3.ECS.Systems;

public sealed class IngredientsWaitCalmingSystem : ISystem
{
    public IngredientsWaitCalmingSystem(Contexts contexts)
    {
    }
}
