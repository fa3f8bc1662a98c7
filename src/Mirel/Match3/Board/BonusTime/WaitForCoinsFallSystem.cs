using Entities;

namespace Match3.ECS.Systems.BonusTime;

public sealed class WaitForCoinsFallSystem : ISystem
{
    public WaitForCoinsFallSystem(Contexts contexts, M3Settings settings)
    {
    }
}
