using Entities;

namespace Match3.ECS.Systems;

public sealed class LivesChangedEffectViewSystem : ISystem
{
    public LivesChangedEffectViewSystem(Contexts contexts)
    {
    }
}
