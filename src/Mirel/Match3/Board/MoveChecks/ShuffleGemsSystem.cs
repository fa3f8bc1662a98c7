using Entities;

namespace Match3.ECS.Systems;

public sealed class ShuffleGemsSystem : ISystem
{
    public ShuffleGemsSystem(Contexts contexts, IRandomProvider random, FallingModel falling, IMatch3ViewFactory viewFactory)
    {
    }
}
