using Entities;

namespace Match3.ECS.Systems;

public sealed class CofferDropFinishSystem : ISystem
{
    public CofferDropFinishSystem(Contexts contexts)
    {
    }
}
