using Entities;

namespace Match3.ECS.Systems;

public sealed class DestroyIceSystem : ISystem
{
    public DestroyIceSystem(Contexts contexts)
    {
    }
}
