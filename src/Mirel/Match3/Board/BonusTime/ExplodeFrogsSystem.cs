using Entities;

namespace Match3.ECS.Systems.BonusTime;

public sealed class ExplodeFrogsSystem : ISystem
{
    public ExplodeFrogsSystem(Contexts contexts, M3Settings settings)
    {
    }
}
