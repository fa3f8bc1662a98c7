namespace Match3.ECS.Extensions;

public static class RecordingExtensions
{
    public static RecordingEntity CreateRecordEntity(this RecordingContext recording, long tick)
    {
        var record = recording.CreateEntity();
        record.AddRecordTick(tick);
        return record;
    }

    public static RecordingEntity CreateRecordEntity(this RecordingContext recording, long tick, IntVector2 position)
    {
        var record = recording.CreateRecordEntity(tick);
        record.AddPosition(position);
        return record;
    }

    public static RecordingEntity RecGameplayStarted(this RecordingContext recording, long tick)
    {
        var record = recording.CreateRecordEntity(tick);
        record.isRecordGameplayStarted = true;
        return record;
    }
}
