using Entities;

namespace Match3.ECS.Systems;

public sealed class CollectCoinsSystem : ISystem
{
    public CollectCoinsSystem(Contexts contexts, LevelRunParams runParams)
    {
    }
}
