using MessagePack;
using Newtonsoft.Json;

namespace Mirel.Economy;

/// <summary>What something costs.</summary>
[MessagePackObject]
[method: SerializationConstructor]
public sealed class TokenPriceCurrency(string? item, int value, TokenPriceCurrency.PriceType type) : TokenItemWithCount(item, value)
{
    public enum PriceType
    {
        unknown = 0,
        resource = 1,
        inapp = 2,
        free = 3,
    }

    [Key(2), JsonProperty("type")]
    public PriceType Type { get; } = type;

    [IgnoreMember]
    public bool IsCrystal => IsResource("resources/real");

    [IgnoreMember]
    public bool IsCoin => IsResource("resources/coin");

    public bool IsResource(string resource) => Type == PriceType.resource && Item == resource;
}
