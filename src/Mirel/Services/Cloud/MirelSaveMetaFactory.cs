using System.Buffers.Binary;
using Kernova.CloudSave;
using Mirel.Persistence;
using Mirel.Quests;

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
        return new MirelSaveMetaData(Read(0), Read(1), Read(2), Read(3), bytes.Length >= ShortestForm + sizeof(int) ? Read(4) : 0);

        int Read(int number) => BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(number * sizeof(int)));
    }

    public ISaveMetaData CreateForCurrentSaveNow() => CreateForCurrentSaveWithTime(SynchronousDateTime.UtcNowTimeStamp);

    public ISaveMetaData CreateForCurrentSaveWithTime(int timestamp)
    {
        var questlines = ConfigManager.GetConfigWithoutCheck<JConfigGlobalQuestsInfo>(JConfigGlobalQuestsInfo.CONFIG_NAME);
        return new MirelSaveMetaData(
            SaveFacade.UserInfo.CurrencyPurchaseHistory, CountPassed(questlines?.MainLines), CountPassed(questlines?.SideLines), timestamp, SaveFacade.Match3.CompletedLevelsCount);
    }

    private static int CountPassed(List<TokenQuestLine>? questlines) =>
        questlines?.Count(static questline => SaveFacade.Quests.GetQuestLine(questline.Item) is { Completed: true }) ?? 0;
}
