using Entities;

namespace Match3.ECS.Systems;

public sealed class SludgeBordersViewSystem : ISystem
{
    public SludgeBordersViewSystem(Contexts contexts)
    {
    }
}
