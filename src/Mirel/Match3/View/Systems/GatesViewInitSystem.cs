using Entities;

namespace Match3.ECS.Systems;

public sealed class GatesViewInitSystem : ISystem
{
    public GatesViewInitSystem(Contexts contexts)
    {
    }
}
