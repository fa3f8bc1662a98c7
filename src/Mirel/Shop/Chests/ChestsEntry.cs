using Kernova.Saves;

namespace Mirel.Shop;

public sealed class ChestsListData : EmptyChangableData
{
    public const string PROPERTY_chests = "chests";
    public const string PROPERTY_chests_started_time = "cst";
    public const string PROPERTY_chests_ads_last_reset_time = "calrt";

    [JsonProperty(PROPERTY_chests)]
    public Dictionary<string, ChestData> Chests { get; } = [];

    [JsonProperty(PROPERTY_chests_started_time)]
    public int StartedTime;

    [JsonProperty(PROPERTY_chests_ads_last_reset_time)]
    public int AdsLastResetTime;
}

/// <summary>What the player has had from one chest. Times are Unix seconds.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class ChestData
{
    /// <summary>For videos, since the timer last ran out.</summary>
    [JsonProperty("arpt")]
    public int AdsReceivedPerTimer;

    /// <summary>For videos, since the last free reward.</summary>
    [JsonProperty("arpc")]
    public int AdsReceivedPerChest;

    [JsonProperty("lfr")]
    public int LastFreeReceive;

    [JsonProperty("lba")]
    public int LastReceiveByAds;
}

public sealed class ChestsEntry(ISaver saver) : AbstractMirelEntry<ChestsListData>(saver)
{
    /// <summary>From here the video chest's timer counts; without it there is no such chest.</summary>
    public int ChestsStartedTime
    {
        get => Data.StartedTime;
        set => Set(ref Data.StartedTime, value);
    }

    public int ChestAdsLastResetTime
    {
        get => Data.AdsLastResetTime;
        set => Set(ref Data.AdsLastResetTime, value);
    }

    public override string GetKey() => "chests";

    /// <summary>A chest that is not known yet is added.</summary>
    public ChestData GetChestSave(string chest)
    {
        if (!Data.Chests.TryGetValue(chest, out var saved) || saved is null)
        {
            Data.Chests[chest] = saved = new ChestData();
            SetChanged();
        }
        return saved;
    }

    public int GetAdsReceivedPerTimer(string chest) => GetChestSave(chest).AdsReceivedPerTimer;

    public int GetAdsReceivedPerChest(string chest) => GetChestSave(chest).AdsReceivedPerChest;

    public int GetLastFreeReceive(string chest) => GetChestSave(chest).LastFreeReceive;

    public int GetLastReceiveByAds(string chest) => GetChestSave(chest).LastReceiveByAds;

    public void SetAdsReceivedPerTimer(string chest, int value) => Set(ref GetChestSave(chest).AdsReceivedPerTimer, value);

    public void SetAdsReceivedPerChest(string chest, int value) => Set(ref GetChestSave(chest).AdsReceivedPerChest, value);

    public void SetLastFreeReceive(string chest, int value) => Set(ref GetChestSave(chest).LastFreeReceive, value);

    public void SetLastReceiveByAds(string chest, int value) => Set(ref GetChestSave(chest).LastReceiveByAds, value);

    /// <summary>All that was noted, so many seconds earlier.</summary>
    public void SetBack(int seconds)
    {
        Set(ref Data.StartedTime, Earlier(Data.StartedTime));
        Set(ref Data.AdsLastResetTime, Earlier(Data.AdsLastResetTime));
        foreach (var saved in Data.Chests.Values.Where(static saved => saved is not null))
        {
            Set(ref saved.LastFreeReceive, Earlier(saved.LastFreeReceive));
            Set(ref saved.LastReceiveByAds, Earlier(saved.LastReceiveByAds));
        }

        int Earlier(int time) => int.Max(0, time - seconds);
    }

    private void Set(ref int field, int value)
    {
        if (field == value)
            return;
        field = value;
        SetChanged();
    }
}
