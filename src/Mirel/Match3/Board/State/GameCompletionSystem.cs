using Entities;

namespace Match3.ECS.Systems;

public sealed class GameCompletionSystem : ISystem
{
    public GameCompletionSystem(Contexts contexts, M3Settings settings, LevelRunParams runParams)
    {
    }
}
