using Entities;

namespace Match3.ECS.Systems;

public sealed class MrSludgerRecoverFromStunSystem : ISystem
{
    public MrSludgerRecoverFromStunSystem(Contexts contexts)
    {
    }
}
