namespace Match3.Infrastructure;

/// <summary>Reports of the board's faults, each with the record of the game so far, so that it can be played again.</summary>
internal static class BoardReports
{
    public static void Send(Type source, string message, Exception? exception = null) =>
        BugTrack.NotifyError(BugData.Get(source)
            .Add(exception)
            .Add(message)
            .AddTabMeta("Replay", "data", GameRecordHandler.GetSerializedDataForTrack()));
}
