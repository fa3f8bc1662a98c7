/*
 * Judges a player by three filters that must all hold: traffic kind, campaign and region. The
 * parameterless path reads install source and country afresh on each check and hands them to the
 * overload that decides. Each campaign or region filter is a list of CheckedItem, where one
 * fitting entry is enough. No progress is kept, so counting, comparing and listening have little
 * to do here.
 */
using System.Text;
using MessagePack;
using Mirel.Scripting;

namespace Events;

/// <summary>Holds for some players: by how they found the game, and by country.</summary>
[MessagePackObject]
public sealed class TokenEventSegment : TokenEvent
{
    /// <summary>Name of a <see cref="TrafficType"/>.</summary>
    [Key(0), JsonProperty("traffic")]
    public string? Traffic { get; set; }

    /// <summary>For commercial traffic only.</summary>
    [Key(1), JsonProperty("campaign", NullValueHandling = NullValueHandling.Ignore), JsonConverter(typeof(SingleOrListConverter<CheckedItem>))]
    public List<CheckedItem>? Campaign { get; set; }

    [Key(2), JsonProperty("region", NullValueHandling = NullValueHandling.Ignore), JsonConverter(typeof(SingleOrListConverter<CheckedItem>))]
    public List<CheckedItem>? Region { get; set; }

    public override bool Check(Func<TokenActivationEvent, bool> checkFunc) => Check(TrafficDataVO.GetFromSave(), NativeHelper.GetCountryCode());

    /// <summary>
    /// A filter left out lets everyone pass, but an empty list lets nobody pass, since Exists finds
    /// nothing in it. Campaign is skipped unless the traffic is commercial: with only a campaign
    /// "x" set, an organic player passes, while a commercial one needs a fitting entry.
    /// </summary>
    public bool Check(TrafficDataVO traffic, string country) =>
        (!Traffic.IsFilled() || Traffic == traffic.trafficType.ToString())
        && (traffic.trafficType != TrafficType.commercial || Campaign is null || Campaign.Exists(check => check.Check(traffic.campaign)))
        && (Region is null || Region.Exists(check => check.Check(country)));

    public override TokenEvent Clone() => new TokenEventSegment { Traffic = Traffic, Campaign = Campaign.CloneList(), Region = Region.CloneList() };

    /// <summary>
    /// Nothing is counted down, so nothing is ever left to do.
    /// </summary>
    public override int CountValue() => 0;

    public override bool CompareOriginal(object? other) => Equals(other);

    public override bool IsValid() => Traffic.IsFilled() || HasData(Campaign) || HasData(Region);

    /// <summary>
    /// There is no leaf to report, so GetQuestlines adds nothing for this node either.
    /// </summary>
    public override void AddListeners(Action<TokenActivationEvent>? addListenerForEvent)
    {
    }

    public override bool Equals(object? obj) =>
        obj is TokenEventSegment other && other.Traffic == Traffic
        && GenericCollectionsComparer.ListEquals(Campaign, other.Campaign) && GenericCollectionsComparer.ListEquals(Region, other.Region);

    public override int GetHashCode() => HashHelper.Combine(Traffic, Campaign, Region);

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty("traffic", Traffic, flags)
        .AppendProperty("campaign", Campaign, flags)
        .AppendProperty("region", Region, flags)
        .ToString();

    /// <summary>
    /// One entry with data is enough; a null or empty list has none.
    /// </summary>
    private static bool HasData(List<CheckedItem>? checks) => checks?.Exists(static check => check.HasData()) == true;
}

/// <summary>Texts and how a value is compared with them.</summary>
[MessagePackObject]
[JsonObject(MemberSerialization.OptIn)]
public sealed class CheckedItem : ICloneable
{
    [Key(0), JsonProperty("item"), JsonConverter(typeof(SingleOrListConverter<string>))]
    public List<string> Item { get; set; } = [];

    /// <summary>Name of an <see cref="OperatorEnum"/>.</summary>
    [Key(1), JsonProperty("operator")]
    public string OperatorType { get; set; } = "";

    /// <summary>Whether any of the texts fits.</summary>
    public bool Check(string? gameValue)
    {
        // The operator is looked up once and then applied to each text, with the player's value
        // first. Without texts the result is false.
        var comparison = StringOperator.Get(OperatorType);
        return Item.Exists(text => comparison.CheckValue(gameValue, text));
    }

    public bool HasData() => OperatorType.IsFilled() && ((List<string?>)Item!).HasData();

    /// <summary>
    /// The texts go into a new list, so changing the copy's list leaves this one alone.
    /// </summary>
    public object Clone() => new CheckedItem { Item = [.. Item], OperatorType = OperatorType };

    public bool CompareOriginal(object? other) => Equals(other);

    public override bool Equals(object? obj) => obj is CheckedItem other && other.OperatorType == OperatorType && Item.EqualTo(other.Item);

    public override int GetHashCode() => HashHelper.Combine(Item, OperatorType);
}
