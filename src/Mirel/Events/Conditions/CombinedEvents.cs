/*
 * Joins conditions into trees: and, or and not nodes hold other conditions, down to the leaves.
 * Check hands the same judge function to the children, and the node only combines their answers.
 * The judge may change a leaf's count, so which children get asked matters as much as the result.
 * AddListeners and Clone walk the same tree, so a new kind of node has to pass them on too.
 */
using MessagePack;

namespace Events;

/// <summary>Holds when all hold.</summary>
[MessagePackObject]
public sealed class TokenAndListEvents : TokenEvent
{
    [Key(0), JsonProperty("and"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent>? AndList { get; set; }

    /// <summary>Asks every child, so that all of them count the event.</summary>
    public override bool Check(Func<TokenActivationEvent, bool> checkFunc)
    {
        // A missing or empty list holds, as nothing in it fails.
        bool holds = true;
        // The &= doesn't stop at the first failure, where && would keep later children from
        // counting the event. A null child counts as not met.
        foreach (var child in AndList ?? [])
            holds &= child?.Check(checkFunc) == true;
        return holds;
    }

    public override TokenEvent Clone() => new TokenAndListEvents { AndList = AndList.CloneList() };

    /// <summary>
    /// Adds up the children: counts of 3 and 2 give 5.
    /// </summary>
    public override int CountValue() => AndList?.Sum(static child => child?.CountValue() ?? 0) ?? 0;

    public override bool CompareOriginal(object? other) => other is TokenAndListEvents and && AreSameOriginals(AndList, and.AndList);

    public override bool IsValid() => AndList?.TrueForAll(IsValid) ?? true;

    public override void AddListeners(Action<TokenActivationEvent>? addListenerForEvent) =>
        AndList?.ForEach(child => child?.AddListeners(addListenerForEvent));

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags) + "and:" + ConfigsStringExtension.ToString(AndList, flags);
}

/// <summary>Holds when any holds.</summary>
[MessagePackObject]
public sealed class TokenOrListEvents : TokenEvent
{
    [Key(0), JsonProperty("or"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent>? OrList { get; set; }

    public override bool Check(Func<TokenActivationEvent, bool> checkFunc)
    {
        // Stops at the first child that holds, so those after it don't hear of this event. A
        // missing or empty list never holds.
        foreach (var child in OrList ?? [])
        {
            if (child?.Check(checkFunc) == true)
                return true;
        }
        return false;
    }

    public override TokenEvent Clone() => new TokenOrListEvents { OrList = OrList.CloneList() };

    /// <summary>
    /// Only one branch needs to be met, so the first speaks for all: counts of 3 and 2 give 3.
    /// </summary>
    public override int CountValue() => OrList?.FirstOrDefault()?.CountValue() ?? 0;

    public override bool CompareOriginal(object? other) => other is TokenOrListEvents or && AreSameOriginals(OrList, or.OrList);

    public override bool IsValid() => OrList?.TrueForAll(IsValid) ?? true;

    public override void AddListeners(Action<TokenActivationEvent>? addListenerForEvent) =>
        OrList?.ForEach(child => child?.AddListeners(addListenerForEvent));

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags) + "or:" + ConfigsStringExtension.ToString(OrList, flags);
}

/// <summary>
/// Holds when its child doesn't. The child is still judged, so its leaves may count the event.
/// </summary>
[MessagePackObject]
public sealed class TokenNotEvent : TokenEvent
{
    [Key(0), JsonProperty("not")]
    public TokenEvent? Not { get; set; }

    /// <summary>
    /// Without a child the comparison is null == false, so an empty node doesn't hold.
    /// </summary>
    public override bool Check(Func<TokenActivationEvent, bool> checkFunc) => Not?.Check(checkFunc) == false;

    public override TokenEvent Clone() => new TokenNotEvent { Not = Not?.Clone() };

    public override int CountValue() => Not?.CountValue() ?? 0;

    /// <summary>
    /// Two nodes without a child count as the same; one with and one without don't.
    /// </summary>
    public override bool CompareOriginal(object? other) =>
        other is TokenNotEvent not && (Not?.CompareOriginal(not.Not) ?? not.Not is null);

    public override void AddListeners(Action<TokenActivationEvent>? addListenerForEvent) => Not?.AddListeners(addListenerForEvent);
}
