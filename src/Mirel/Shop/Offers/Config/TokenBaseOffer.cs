using System.Text;
using MessagePack;

namespace Offers;

/// <summary>Can be brought to life as an offer.</summary>
public interface IOfferCreatable
{
    IOffer CreateOfferItem(string id);
}

/// <summary>Says when an offer runs and what it does. Times are seconds.</summary>
[MessagePackObject]
[Union(0, typeof(TokenBankOffer))]
public abstract class TokenBaseOffer : TokenBase, IOfferCreatable
{
    [IgnoreMember]
    public abstract OfferTypes Type { get; }

    [Key(0), JsonProperty("title_id")]
    public string? TitleId { get; set; }

    [Key(1), JsonProperty("description_id")]
    public string? DescriptionId { get; set; }

    [Key(2), JsonProperty("icon")]
    public string? Icon { get; set; }

    /// <summary>Of several that wait, the highest starts first.</summary>
    [Key(3), JsonProperty("priority")]
    public int Priority { get; set; }

    /// <summary>It starts whatever else runs, and keeps no other from starting.</summary>
    [Key(4), JsonProperty("is_special")]
    public bool IsSpecial { get; set; }

    [Key(5), JsonProperty("effect")]
    public OfferEffect Effect { get; set; }

    /// <summary>All must hold before it starts.</summary>
    [Key(6), JsonProperty("activation_events")]
    public List<TokenEvent> ActivationEvents { get; set => field = value ?? []; } = [];

    /// <summary>Once all hold it ends.</summary>
    [Key(7), JsonProperty("completion_events")]
    public List<TokenEvent> CompletionEvents { get; set => field = value ?? []; } = [];

    /// <summary>Between the start and the moment from which it runs.</summary>
    [Key(8), JsonProperty("delay")]
    public int? Delay { get; set; }

    /// <summary>Without it only the conditions end the offer.</summary>
    [Key(9), JsonProperty("duration")]
    public int? Duration { get; set; }

    /// <summary>How long it rests before it can come again; without it the offer comes once.</summary>
    [Key(10), JsonProperty("idle_time")]
    public int? IdleTime { get; set; }

    public abstract IOffer CreateOfferItem(string id);

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(Type), Type, flags)
        .AppendProperty("effect", Effect, flags)
        .AppendProperty("delay", Delay, flags)
        .AppendProperty("duration", Duration, flags)
        .AppendProperty("idle_time", IdleTime, flags)
        .AppendProperty("priority", Priority, flags)
        .ToString();
}
