using Kernova.Saves;

namespace Mirel.LiveOps;

public sealed class DailyBonusData : EmptyChangableData
{
    [JsonProperty("info")]
    public TokenCachedDailyBonusForRetention Info { get; } = new();
}

public sealed class DailyBonusEntry(ISaver saver) : AbstractMirelEntry<DailyBonusData>(saver), ILastingEntry
{
    public int LastClaimedDay => Data.Info.LastClaimedDay;

    public string Day => Data.Info.Day;

    public int ReadyTime => Data.Info.ReadyTime;

    public override string GetKey() => "dailyBonus";

    public void PassTime(int saved)
    {
        if (ReadyTime == 0)
            return;
        Data.Info.ReadyTime -= Data.Info.Clock.Pass(saved);
        SetChanged();
    }

    public void SetTotalDayData(int lastClaimedDay, string day, int readyTime)
    {
        Data.Info.LastClaimedDay = lastClaimedDay;
        SetDayAndReadyTime(day, readyTime);
    }

    public void SetDayAndReadyTime(string day, int readyTime)
    {
        // The player takes gifts by the clock as it is now. Whether it is right shows later.
        (Data.Info.Day, Data.Info.ReadyTime, Data.Info.Clock) = (day, readyTime, new OwnClock());
        SetChanged();
    }

    public void SetClaimedReward(string day, List<TokenReward> rewards)
    {
        Data.Info.ClaimedReward[day] = rewards;
        SetChanged();
    }
}
