using System.Buffers.Binary;
using Kernova.CloudSave;
using Mirel.Persistence;
using Mirel.Quests;

namespace Kernova.CloudSave
{
    /// <summary>What a save is worth, so that two can be compared without being loaded.</summary>
    public interface ISaveMetaData
    {
        byte[] ToBytes();

        bool IsMostPriorityThen(object? other);

        bool Equals(object? other);
    }

    public interface ISaveMetaFactory
    {
        /// <summary>Worth nothing.</summary>
        ISaveMetaData Null { get; }

        /// <summary>Unreadable ones are worth nothing.</summary>
        ISaveMetaData CreateFromBytes(byte[]? bytes);

        ISaveMetaData CreateForCurrentSaveNow();

        ISaveMetaData CreateForCurrentSaveWithTime(int timestamp);
    }
}

namespace CloudSaveSync
{
    /// <summary>The progress of a player in a few numbers.</summary>
    /// <param name="RealPurchasedAmount">Crystals bought with money.</param>
    /// <param name="LastModifiedTimeStamp">When the save was written, in Unix seconds.</param>
    /// <param name="LevelsPassed">It came later and stands behind the others.</param>
    public sealed record MirelSaveMetaData(
        [property: JsonProperty("real")] int RealPurchasedAmount = 0,
        [property: JsonProperty("main")] int MainlinePassed = 0,
        [property: JsonProperty("side")] int SideLinesPassed = 0,
        [property: JsonProperty("time")] int LastModifiedTimeStamp = 0,
        [property: JsonProperty("levels")] int LevelsPassed = 0) : ISaveMetaData
    {
        public static MirelSaveMetaData Null { get; } = new();

        public byte[] ToBytes()
        {
            byte[] bytes = new byte[5 * sizeof(int)];
            int[] numbers = [RealPurchasedAmount, MainlinePassed, SideLinesPassed, LastModifiedTimeStamp, LevelsPassed];
            for (int i = 0; i < numbers.Length; i++)
                BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(i * sizeof(int)), numbers[i]);
            return bytes;
        }

        public bool IsMostPriorityThen(object? other)
        {
            if (ReferenceEquals(this, other))
                return false;
            if (other is not MirelSaveMetaData rival || rival.Equals(Null))
                return true;
            return Compare(rival) > 0;
        }

        public override string ToString() =>
            $"[SaveMetaData: RealPurchasedAmount={RealPurchasedAmount}, MainlinePassed={MainlinePassed}, SideLinesPassed={SideLinesPassed}, LastModifiedTimeStamp={LastModifiedTimeStamp}]";

        /// <summary>The time decides only between players who have come equally far.</summary>
        private int Compare(MirelSaveMetaData other) =>
            (RealPurchasedAmount, SideLinesPassed, MainlinePassed, LevelsPassed, LastModifiedTimeStamp)
            .CompareTo((other.RealPurchasedAmount, other.SideLinesPassed, other.MainlinePassed, other.LevelsPassed, other.LastModifiedTimeStamp));
    }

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
}
