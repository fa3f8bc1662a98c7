using Entities;

namespace Match3.ECS.Systems;

public sealed class StoningEyeRefreshByBlockersSystem : ISystem
{
    public StoningEyeRefreshByBlockersSystem(Contexts contexts)
    {
    }
}
