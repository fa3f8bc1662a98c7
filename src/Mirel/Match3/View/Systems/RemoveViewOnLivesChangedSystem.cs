using Entities;

namespace Match3.ECS.Systems;

public sealed class RemoveViewOnLivesChangedSystem : ISystem
{
    public RemoveViewOnLivesChangedSystem(Contexts contexts)
    {
    }
}
