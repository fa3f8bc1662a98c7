using Entities;

namespace Match3.ECS.Systems;

public sealed class DeselectItemsOnSwapSystem : ISystem
{
    public DeselectItemsOnSwapSystem(Contexts contexts)
    {
    }
}
