using Entities;

namespace Match3.ECS.Systems;

public sealed class CheckCalmSystem : ISystem
{
    public CheckCalmSystem(Contexts contexts)
    {
    }
}
