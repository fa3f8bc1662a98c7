using System.Text;

namespace GameCore.Scripting.Conditions;

/// <summary>This game event has set the case off.</summary>
public class EventCondition : Operation, ICondition
{
    [JsonProperty]
    public string? Event { get; private set; }

    [JsonProperty]
    public string? Item { get; private set; }

    public override bool NeedsTargeting => Event.IsFilled();

    /// <summary>Asked when no event has set the case off.</summary>
    protected virtual bool CheckStaticEvent() => false;

    protected override bool Holds() => Context.EventName is { } name ? name == Event && Context.EventItem == Item : CheckStaticEvent();

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(Event), Event, flags)
        .AppendProperty(nameof(Item), Item, flags)
        .ToString();
}

/// <summary>The player's last answer in this run of the case has this key.</summary>
public sealed class AnswerCondition : Operation, ICondition
{
    protected override bool Holds() => Context.Answer == NameText;
}

/// <summary>A word that is not understood yet.</summary>
public sealed class ABCondition : Operation, ICondition
{
    protected override bool Holds() => throw new NotImplementedException();
}

/// <inheritdoc cref="ABCondition"/>
public sealed class LocaleCondition : Operation, ICondition
{
    protected override bool Holds() => throw new NotImplementedException();
}
