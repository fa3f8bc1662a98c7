using Entities;

namespace Match3.ECS.Systems;

public sealed class CofferDropViewAddSystem : ISystem
{
    public CofferDropViewAddSystem(Contexts contexts)
    {
    }
}
