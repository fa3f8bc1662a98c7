using Entities;

namespace Match3.ECS.Systems;

public sealed class InjectBoosterEffectSystem : ISystem
{
    public InjectBoosterEffectSystem(Contexts contexts)
    {
    }
}
