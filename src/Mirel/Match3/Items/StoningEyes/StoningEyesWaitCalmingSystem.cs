using Entities;

namespace Match3.ECS.Systems;

public sealed class StoningEyesWaitCalmingSystem : ISystem
{
    public StoningEyesWaitCalmingSystem(Contexts contexts)
    {
    }
}
