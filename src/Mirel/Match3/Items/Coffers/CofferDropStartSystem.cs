using Entities;

namespace Match3.ECS.Systems;

public sealed class CofferDropStartSystem : ISystem
{
    public CofferDropStartSystem(Contexts contexts, M3Settings settings)
    {
    }
}
