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

    /// <summary>Whether a recorded game that is played again has more to come.</summary>
    public static bool HasStepsAfter(this RecordingContext recording, long tick) =>
        recording.GetGroup(RecordingMatcher.RecordReplay).Any(step => step.recordTick.Value > tick);

    /// <summary>Gives the player more moves. The search for a possible one then begins anew, so that every record must tell of it.</summary>
    /// <param name="tick">The first one in which they count.</param>
    public static void AddMoves(this Contexts contexts, int count, long tick)
    {
        contexts.recording.CreateRecordEntity(tick).AddRecordMoves(count);
        contexts.state.ReplaceMoves(contexts.state.moves.Count + count);
        contexts.state.ReplaceMoveAvailability(MoveCheckState.WaitForBoardCalm);
    }

    public static RecordingEntity RecGameplayStarted(this RecordingContext recording, long tick)
    {
        var record = recording.CreateRecordEntity(tick);
        record.isRecordGameplayStarted = true;
        return record;
    }
}
