using Entities;

namespace Match3.ECS.Systems;

public sealed class PaintPinkWaitCalmingSystem : ISystem
{
    public PaintPinkWaitCalmingSystem(Contexts contexts)
    {
    }
}
