using Entities;

namespace Match3.ECS.Systems;

public sealed class InitRecordSystem : ISystem
{
    public InitRecordSystem(Contexts contexts, LevelRunParams runParams)
    {
    }
}
