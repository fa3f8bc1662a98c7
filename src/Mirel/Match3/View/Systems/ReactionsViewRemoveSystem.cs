using Entities;

namespace Match3.ECS.Systems;

public sealed class ReactionsViewRemoveSystem : ISystem
{
    public ReactionsViewRemoveSystem(Contexts contexts)
    {
    }
}
