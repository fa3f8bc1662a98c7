using Entities;

namespace Match3.ECS.Systems;

public sealed class BurstRocketSystem : ISystem
{
    public BurstRocketSystem(Contexts contexts, RocketFlyEffect rocketEffects, M3Settings settings, IImpulseCollector impulses)
    {
    }
}
