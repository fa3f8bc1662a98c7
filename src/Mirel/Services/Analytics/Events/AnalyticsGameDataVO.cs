/*
 * Gives names and types to the keys that reports share, on top of the untyped store in
 * AnalyticsDataVO. Each property stands for one key, so whatever the indexer writes under that key
 * shows up in the property as well. AbstractTrackCommand creates the record, has BaseFillData fill
 * it and takes the texts from GetData.
 */
namespace Kernova.Analytics;

/// <summary>The values that the game's reports have in common.</summary>
public sealed class AnalyticsGameDataVO : AnalyticsDataVO
{
    public AnalyticsGameDataVO()
    {
        // Asked when the record is created, so a command can still replace it in BaseFillData.
        // Without a method, or with an empty name, the key is not set.
        if (AnalyticFacade.LocationNameMethod?.Invoke() is { Length: > 0 } location)
            Location = location;
    }

    public string? Location { get => GetValue<string>("location"); set => this["location"] = value; }

    /// <summary>
    /// A missing value reads as 0, and so does one of another type: an int 3 stored under this key
    /// is not converted.
    /// </summary>
    public float GrindValue { get => GetValue<float>("grind_value"); set => this["grind_value"] = value; }

    public float PrizeValue { get => GetValue<float>("prize_value"); set => this["prize_value"] = value; }

    public float CraftValue { get => GetValue<float>("craft_value"); set => this["craft_value"] = value; }

    public float AskValue { get => GetValue<float>("ask_value"); set => this["ask_value"] = value; }

    public float BuyValue { get => GetValue<float>("buy_value"); set => this["buy_value"] = value; }

    public float RealValue { get => GetValue<float>("real_value"); set => this["real_value"] = value; }

    public int BonusCrystals { get => GetValue<int>("bonus_crystals"); set => this["bonus_crystals"] = value; }

    public string? Source { get => GetValue<string>("source"); set => this["source"] = value; }

    public string? SubSource { get => GetValue<string>("subsource"); set => this["subsource"] = value; }

    public string? Subject { get => GetValue<string>("subject"); set => this["subject"] = value; }

    public string? Subsubject { get => GetValue<string>("subsubject"); set => this["subsubject"] = value; }

    public string? Origin { get => GetValue<string>("origin"); set => this["origin"] = value; }

    public int Duration { get => GetValue<int>("duration"); set => this["duration"] = value; }

    public int TimeToEnd { get => GetValue<int>("time_to_end"); set => this["time_to_end"] = value; }

    public string? DeviceToken { get => GetValue<string>("device_token"); set => this["device_token"] = value; }

    /// <summary>
    /// TrackFacebookIDCommand writes the same key and may store a text, which reads as 0 here.
    /// </summary>
    public int ID { get => GetValue<int>("id"); set => this["id"] = value; }

    public string? EMail { get => GetValue<string>("email"); set => this["email"] = value; }
}
