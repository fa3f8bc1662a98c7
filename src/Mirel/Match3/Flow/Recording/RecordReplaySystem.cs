using Entities;

namespace Match3.ECS.Systems;

public sealed class RecordReplaySystem : ISystem
{
    public RecordReplaySystem(Contexts contexts, GameRecordData? record)
    {
    }
}
