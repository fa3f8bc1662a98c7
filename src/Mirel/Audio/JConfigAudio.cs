using MessagePack;

namespace Mirel.Audio;

/// <summary>Music themes by occasion, and sounds that replace the usual ones.</summary>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public sealed class JConfigAudio() : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "rules/audio";

    [Key(0), JsonProperty("intro_comix")]
    public string? IntroComix { get; set; }

    [Key(1), JsonProperty("map_2d")]
    public string? GlobalMap { get; set; }

    /// <summary>The theme of places that have none of their own.</summary>
    [Key(2), JsonProperty("location")]
    public string? Location { get; set; }

    [Key(3), JsonProperty("congratulation")]
    public string? Congratulation { get; set; }

    [Key(4), JsonProperty("level_up")]
    public string? LevelUp { get; set; }

    [Key(5), JsonProperty("ql_autostart")]
    public string? QuestLineAutoStart { get; set; }

    [Key(6), JsonProperty("ads_start")]
    public string? AdsStart { get; set; }

    [Key(7), JsonProperty("ads_reward")]
    public string? AdsReward { get; set; }

    [Key(8), JsonProperty("default_m3")]
    public string? DefaultM3 { get; set; }

    /// <summary>While the gates of a place wait for the player.</summary>
    [IgnoreMember, JsonProperty("title")]
    public string? Title { get; set; }

    /// <summary>Events of the music bank: one level after the other has the next.</summary>
    [IgnoreMember, JsonProperty("levels")]
    public List<string> Levels { get; set; } = [];
}
