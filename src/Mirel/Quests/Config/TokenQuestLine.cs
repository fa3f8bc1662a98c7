using MessagePack;

namespace Mirel.Quests;

/// <summary>A questline in the list of all questlines: when it comes, and how long it lasts.</summary>
[MessagePackObject]
public sealed class TokenQuestLine : TokenBase
{
    public const int SecondsOfDay = 24 * 60 * 60;

    /// <summary>Path of the questline's own config, and its name everywhere.</summary>
    [Key(0), JsonProperty("item"), NamesRecords("")]
    public string Item { get; set; } = "";

    /// <summary>Those with more are offered first.</summary>
    [Key(1), JsonProperty("priority")]
    public int QuestPriority { get; set; }

    /// <summary>The first second in which it shows, in Unix time; below 1 for no beginning.</summary>
    [Key(2), JsonProperty("show_start_time")]
    public int ShowStartTime { get; set; }

    /// <summary>The last second in which it shows, in Unix time; below 1 for no end.</summary>
    [Key(3), JsonProperty("show_end_time")]
    public int ShowEndTime { get; set; }

    /// <summary>In days from its start; 0 for no limit.</summary>
    [Key(4), JsonProperty("duration")]
    public int Duration { get; set; }

    [Key(5), JsonProperty("prolong")]
    public TokenProlongParams? Prolong { get; set; }

    [Key(6), JsonProperty("activation_events")]
    public List<TokenEvent> ActivationEventsList { get; set; } = [];

    /// <summary>Side and special questlines come only with this.</summary>
    [Key(7), JsonProperty("ready_for_release")]
    public bool IsReadyForRelease { get; set; }

    /// <summary>What follows it. This starts nothing: the other one waits for its own events.</summary>
    [Key(8), JsonProperty("next")]
    public string? NextQuestline { get; set; }

    [IgnoreMember]
    public bool IsAvailable => IsAppeared && !IsDisappeared && IsReadyForRelease;

    [IgnoreMember]
    public bool IsAppeared => ShowStartTime < 1 || SynchronousDateTime.UtcNowTimeStamp >= ShowStartTime;

    [IgnoreMember]
    public bool IsDisappeared => ShowEndTime >= 1 && SynchronousDateTime.UtcNowTimeStamp > ShowEndTime;

    [IgnoreMember]
    public bool HasTimeLimit => Duration > 0;

    [IgnoreMember]
    public int DurationSec => Duration * SecondsOfDay;

    [IgnoreMember]
    public bool CanBeProlonged => Prolong is { Duration: > 0 };
}

/// <summary>More time for an expired questline, for crystals.</summary>
[MessagePackObject]
public sealed class TokenProlongParams : TokenBase
{
    /// <summary>In days.</summary>
    [Key(0), JsonProperty("duration")]
    public int Duration { get; set; }

    [Key(1), JsonProperty("Price")]
    public int Price { get; set; }

    [IgnoreMember]
    public int DurationSec => Duration * TokenQuestLine.SecondsOfDay;
}
