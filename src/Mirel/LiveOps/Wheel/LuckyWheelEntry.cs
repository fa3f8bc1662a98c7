using Kernova.Saves;

namespace Mirel.LiveOps;

public sealed class LuckyWheelData : EmptyChangableData
{
    [JsonProperty("info")]
    public TokenLuckyWheel Info { get; } = new();
}

public sealed class LuckyWheelEntry(ISaver saver) : AbstractMirelEntry<LuckyWheelData>(saver)
{
    public int SpinsCounter
    {
        get => Data.Info.SpinsCount;
        set
        {
            Data.Info.SpinsCount = value;
            SetChanged();
        }
    }

    public int PaidSpinsCounter
    {
        get => Data.Info.PaidSpinsCount;
        set
        {
            Data.Info.PaidSpinsCount = value;
            SetChanged();
        }
    }

    public int FreeSpinCountdown
    {
        get => Data.Info.FreeSpinCountdown;
        set
        {
            Data.Info.FreeSpinCountdown = value;
            SetChanged();
        }
    }

    public override string GetKey() => "luckywheel";
}
