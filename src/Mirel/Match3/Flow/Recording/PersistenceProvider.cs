using Match3.ECS;

namespace Match3.Infrastructure;

/// <summary>Keeps the record of the running game in the player's save.</summary>
public sealed class PersistenceProvider : IPersistenceProvider
{
    private static readonly Action Store = static () =>
    {
        // The level may have been closed meanwhile.
        if (Contexts.sharedInstance.recording.hasRecordState)
            SaveFacade.Match3.UpdateGameRecord(GameRecordHandler.GetCurrentData());
    };

    public void UpdateRecord(RecordingContext recording) => Loom.CallInNextFrame(Store);
}
