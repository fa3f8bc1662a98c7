using Entities;

namespace Match3.ECS.Systems;

public sealed class NotifyGameCompleteSystem : ISystem
{
    public NotifyGameCompleteSystem(Contexts contexts)
    {
    }
}
