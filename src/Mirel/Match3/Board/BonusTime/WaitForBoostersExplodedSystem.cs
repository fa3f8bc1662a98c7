using Entities;

namespace Match3.ECS.Systems.BonusTime;

public sealed class WaitForBoostersExplodedSystem : ISystem
{
    public WaitForBoostersExplodedSystem(Contexts contexts, int gameFinalDelay)
    {
    }
}
