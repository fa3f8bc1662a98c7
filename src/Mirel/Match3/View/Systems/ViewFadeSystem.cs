using Entities;

namespace Match3.ECS.Systems;

public sealed class ViewFadeSystem : ISystem
{
    public ViewFadeSystem(Contexts contexts)
    {
    }
}
