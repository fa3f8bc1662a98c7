using Entities;

namespace Match3.ECS.Systems;

public sealed class DestroyOnLivesEndedSystem : ISystem
{
    public DestroyOnLivesEndedSystem(Contexts contexts, M3Settings settings)
    {
    }
}
