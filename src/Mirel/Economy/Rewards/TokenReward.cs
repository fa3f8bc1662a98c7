using MessagePack;

namespace Mirel.Economy;

/// <summary>Something that the player is given.</summary>
[MessagePackObject]
public class TokenReward : TokenItemWithCount, IDropToken
{
    [SerializationConstructor]
    public TokenReward(string? item, int value) : base(item, value) { }

    /// <param name="time">A timed reward, such as endless lives, has its seconds as its amount.</param>
    [JsonConstructor]
    public TokenReward([NamesRecords("")] string? item, int? value, int? time) : base(item, time ?? value) => Time = time;

    [IgnoreMember, JsonProperty("time"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int? Time { get; }
}
