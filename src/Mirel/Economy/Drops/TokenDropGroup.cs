/*
 * Turns configured drops into lists of TokenReward. The classes build on each other: a guaranteed
 * item, one with a chance, a group that holds an item, a list of entries or the name of a weighted
 * table, and a group with icons. GetDrop is virtual and rolls chances and picks anew with each
 * call, through Luck. The JSON constructors fill in a missing amount, while the others take the
 * amount as given.
 */
using MessagePack;

namespace Mirel.Economy;

/// <summary>An item that always drops.</summary>
[JsonObject(MemberSerialization.OptIn)]
public class TokenDropItemGuaranteed : TokenBase, ICloneable
{
    public TokenDropItemGuaranteed(string? item, int value) => (Item, Value) = (item, value);

    /// <param name="time">A timed reward has its seconds as its amount.</param>
    [JsonConstructor]
    public TokenDropItemGuaranteed(string? item, int? value, int? time) : this(item, time ?? (value > 0 ? value.Value : 1)) => Time = time;

    [Key(0), JsonProperty("item"), NamesRecords("")]
    public string? Item { get; }

    [Key(1), JsonProperty("value")]
    public int Value { get; }

    /// <summary>
    /// Not packed: in a group read from binary this is null, and Value alone carries the seconds.
    /// </summary>
    [IgnoreMember, JsonProperty("time"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int? Time { get; }

    /// <summary>Rolls once.</summary>
    public virtual List<TokenReward> GetDrop() => [new TokenReward(Item, Value)];

    public virtual object Clone() => MemberwiseClone();

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty("item", Item, flags).AddProperty("value", Value, flags) ?? "";
}

/// <summary>An item that may drop.</summary>
[MessagePackObject]
public class TokenDropItemChance : TokenDropItemGuaranteed
{
    public const float DEFAULT_chance = 1;

    [SerializationConstructor]
    public TokenDropItemChance(string? item, int value, float chance) : base(item, value) => Chance = Always(chance);

    [JsonConstructor]
    public TokenDropItemChance(string? item, int? value, int? time, float chance) : base(item, value, time) => Chance = Always(chance);

    /// <summary>From 0 to 1. No chance means always.</summary>
    [Key(2), JsonProperty("chance")]
    public float Chance { get; }

    public override List<TokenReward> GetDrop() => Luck.Passes(Chance) ? base.GetDrop() : [];

    protected override string ToStringWithoutParenthesis(EToString flags)
    {
        string text = base.ToStringWithoutParenthesis(flags);
        return Chance == DEFAULT_chance ? text : text.AddProperty("chance", Chance, flags) ?? "";
    }

    /// <summary>
    /// A chance missing in JSON arrives as 0, so 0 is read as 1. An entry therefore cannot be
    /// switched off with a chance of 0.
    /// </summary>
    private static float Always(float chance) => chance == 0 ? DEFAULT_chance : chance;
}

/// <summary>One item, or several with a chance of their own, or picks from a table. Only one of these.</summary>
[MessagePackObject]
public class TokenDropGroup : TokenDropItemChance
{
    /// <summary>
    /// MessagePack fills the parameters by position, so they must stand in the order of the Key
    /// numbers, from item at 0 to itemList at 4.
    /// </summary>
    [SerializationConstructor]
    public TokenDropGroup(string? item, int value, float chance, List<TokenDropItemChance>? groupList, string? itemList) : base(item, value, chance) =>
        (GroupList, ItemList) = (groupList ?? [], itemList);

    [JsonConstructor]
    public TokenDropGroup(
        string? item,
        int? value,
        int? time,
        float chance,
        [JsonProperty("group")] List<TokenDropItemChance>? groupList,
        [JsonProperty("item_list")] string? itemList) : base(item, value, time, chance) =>
        (GroupList, ItemList) = (groupList ?? [], itemList);

    /// <summary>
    /// The constructors turn null into an empty list, so GroupsCount can read Count without a
    /// check. Only Clone sets it later.
    /// </summary>
    [Key(3), JsonProperty("group")]
    public List<TokenDropItemChance> GroupList { get; private set; }

    /// <summary>Name of a <see cref="JConfigLootGroup"/>, from which as many are picked as the group's value says.</summary>
    [Key(4), JsonProperty("item_list"), NamesRecords(JConfigLootGroup.CONFIG_PATH)]
    public string? ItemList { get; }

    /// <summary>How many of the three forms it has.</summary>
    public int GroupsCount() => (Item.IsFilled() ? 1 : 0) + (GroupList.Count > 0 ? 1 : 0) + (ItemList.IsFilled() ? 1 : 0);

    public override List<TokenReward> GetDrop()
    {
        // Checked first, so that a record with two forms gives an error and no drop instead of one
        // form silently winning.
        if (GroupsCount() > 1)
        {
            BugTrack.NotifyError(BugData.Get(this).Add("A drop group can have only one of item, group and item_list: " + this));
            return [];
        }
        // The base method rolls Chance itself. Rolling it here as well would make an item with 0.5
        // drop only a quarter of the time.
        if (Item.IsFilled())
            return base.GetDrop();
        // For a list or a table, Chance decides once about the whole group. A group with none of
        // the forms gives nothing and reports no error.
        if (GroupsCount() == 0 || !Luck.Passes(Chance))
            return [];
        // A table gets Value picks. Entries of a list ignore the group's Value and roll on their
        // own after the group has passed: 0.5 for the group and 0.5 for an entry make 0.25 for
        // that entry.
        return ItemList.IsFilled() ? JConfigLootGroup.Pick(ItemList, Value) : [.. GroupList.SelectMany(static entry => entry.GetDrop())];
    }

    public override object Clone()
    {
        var copy = (TokenDropGroup)base.Clone();
        // The memberwise copy has only the reference, so without this step both groups would share
        // one list.
        copy.GroupList = GroupList.CloneList()!;
        return copy;
    }

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty("group", GroupList, flags).AddProperty("item_list", ItemList, flags) ?? "";
}

/// <summary>A group that is shown before it is rolled.</summary>
[MessagePackObject]
public sealed class TokenDropGroupWithIcon : TokenDropGroup
{
    [SerializationConstructor]
    public TokenDropGroupWithIcon(
        string? item, int value, float chance, List<TokenDropItemChance>? groupList, string? itemList, TokenLibObject? icon, TokenLibObject? back_icon)
        : base(item, value, chance, groupList, itemList) => (this.icon, this.back_icon) = (icon, back_icon);

    [JsonConstructor]
    public TokenDropGroupWithIcon(
        string? item,
        int? value,
        int? time,
        float chance,
        [JsonProperty("group")] List<TokenDropItemChance>? groupList,
        [JsonProperty("item_list")] string? itemList,
        TokenLibObject? icon,
        TokenLibObject? back_icon) : base(item, value, time, chance, groupList, itemList) => (this.icon, this.back_icon) = (icon, back_icon);

    [Key(5), JsonProperty("icon"), JsonConverter(typeof(TokenLibObjectConverter))]
    public TokenLibObject? icon { get; }

    [Key(6), JsonProperty("back_icon"), JsonConverter(typeof(TokenLibObjectConverter))]
    public TokenLibObject? back_icon { get; }
}
