namespace Match3.ECS;

/// <summary>A recorded game.</summary>
public sealed class GameRecordData
{
    public StartBoosters? startBoosters;
}
