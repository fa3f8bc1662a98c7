using System.Buffers.Binary;
using Kernova.CloudSave;

namespace CloudSaveSync;

public sealed class MirelSaveMetaFactory : ISaveMetaFactory
{
    private const int ShortestForm = 4 * sizeof(int);

    public ISaveMetaData Null => MirelSaveMetaData.Null;

    public ISaveMetaData CreateFromBytes(byte[]? bytes)
    {
        if (bytes is null)
            return Null;
        if (bytes.Length < ShortestForm)
        {
            Log.Error($"{bytes.Length} bytes are too few to tell what a save is worth");
            return Null;
        }
        return new MirelSaveMetaData(Read(0), Read(1), Read(2), Read(3), Read(4), Read(5));

        // The last ones came later.
        int Read(int number) => bytes.Length < (number + 1) * sizeof(int) ? 0 : BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(number * sizeof(int)));
    }

    public ISaveMetaData CreateForCurrentSaveNow() => CreateForCurrentSaveWithTime(SynchronousDateTime.UtcNowTimeStamp);

    public ISaveMetaData CreateForCurrentSaveWithTime(int timestamp)
    {
        var (main, side) = SaveFacade.Quests.CountCompleted();
        return new MirelSaveMetaData(SaveFacade.UserInfo.CurrencyPurchaseHistory, main, side, timestamp, SaveFacade.Match3.CompletedLevelsCount, SaveFacade.UserInfo.Exp ?? 0);
    }
}
