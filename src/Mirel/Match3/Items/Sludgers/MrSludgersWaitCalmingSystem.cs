using Entities;

namespace Match3.ECS.Systems;

public sealed class MrSludgersWaitCalmingSystem : ISystem
{
    public MrSludgersWaitCalmingSystem(Contexts contexts)
    {
    }
}
