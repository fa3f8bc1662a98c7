using System.Buffers.Binary;
using Kernova.CloudSave;

namespace CloudSaveSync;

/// <summary>The progress of a player in a few numbers.</summary>
/// <param name="RealPurchasedAmount">Crystals bought with money.</param>
/// <param name="LastModifiedTimeStamp">When the save was written, in Unix seconds.</param>
/// <param name="LevelsPassed">It came later and stands behind the others.</param>
/// <param name="Experience">In total: it also grows with what the player does in places. 0 in copies of older versions.</param>
public sealed record MirelSaveMetaData(
    [property: JsonProperty("real")] int RealPurchasedAmount = 0,
    [property: JsonProperty("main")] int MainlinePassed = 0,
    [property: JsonProperty("side")] int SideLinesPassed = 0,
    [property: JsonProperty("time")] int LastModifiedTimeStamp = 0,
    [property: JsonProperty("levels")] int LevelsPassed = 0,
    [property: JsonProperty("exp")] int Experience = 0) : ISaveMetaData
{
    public static MirelSaveMetaData Null { get; } = new();

    public byte[] ToBytes()
    {
        int[] numbers = [RealPurchasedAmount, MainlinePassed, SideLinesPassed, LastModifiedTimeStamp, LevelsPassed, Experience];
        byte[] bytes = new byte[numbers.Length * sizeof(int)];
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

    /// <summary>The time decides only between players who have come equally far: a device that was just left open has the latest.</summary>
    private int Compare(MirelSaveMetaData other)
    {
        bool isExperienceKnown = Experience > 0 && other.Experience > 0;
        return Rank(this).CompareTo(Rank(other));

        (int, int, int, int, int, int) Rank(MirelSaveMetaData data) =>
            (data.RealPurchasedAmount, data.SideLinesPassed, data.MainlinePassed, data.LevelsPassed, isExperienceKnown ? data.Experience : 0, data.LastModifiedTimeStamp);
    }
}
