using Kernova.Utils;
using Match3.ECS;
using Mirel.Persistence;

namespace Match3.Infrastructure;

/// <summary>Keeps the record of the running game in the player's save.</summary>
/// <param name="record">Gives the game so far.</param>
public sealed class PersistenceProvider(Func<GameRecordData> record) : IPersistenceProvider
{
    private readonly Action _store = () => SaveFacade.Match3.UpdateGameRecord(record());

    public void UpdateRecord(RecordingContext recording) => Loom.CallInNextFrame(_store);
}
