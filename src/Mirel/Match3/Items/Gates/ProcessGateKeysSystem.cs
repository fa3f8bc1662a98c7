using Entities;

namespace Match3.ECS.Systems;

public sealed class ProcessGateKeysSystem : ISystem
{
    public ProcessGateKeysSystem(Contexts contexts, M3Settings settings)
    {
    }
}
