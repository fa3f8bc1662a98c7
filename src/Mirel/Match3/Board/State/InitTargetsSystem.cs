using Entities;
using Match3.Infrastructure;

namespace Match3.ECS.Systems;

public sealed class InitTargetsSystem : ISystem
{
    public InitTargetsSystem(Contexts contexts, LevelTarget[] targets)
    {
    }
}
