using Entities;

namespace Match3.ECS.Systems;

public sealed class DarknessWaitCalmingSystem : ISystem
{
    public DarknessWaitCalmingSystem(Contexts contexts)
    {
    }
}
