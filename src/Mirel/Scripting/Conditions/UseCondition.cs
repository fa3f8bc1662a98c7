using System.Text;

namespace GameCore.Scripting.Conditions;

/// <summary>The player has just used such an object. With "State" it was in that state before, with "ToState" it is in that one now.</summary>
public sealed class UseCondition : AbstractLocationChangeOperation, ICondition
{
    [JsonProperty("Success")]
    public bool? SuccessChange { get; private set; }

    [JsonProperty("Fail")]
    public bool? FailChange { get; private set; }

    /// <summary>Name of the avatar that did it.</summary>
    [JsonProperty]
    public string? By { get; private set; }

    public override bool NeedsTargeting => Name is not null;

    protected override bool Holds()
    {
        if (Context.ActiveObject is not { } used || (By is not null && LocationInstance?.GetAvatar()?.Name != By))
            return false;
        var filter = new LocationFilter(LocationInstance, this);
        if (Context.StateBeforeUse is not { } before)
            return filter.ObjectFits(used);
        if (ToState is null && State is not null && before != State)
            return false;
        return (filter with { State = ToState }).ObjectFits(used) && ChangeFits();
    }

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty("Success", SuccessChange, flags)
        .AppendProperty("Fail", FailChange, flags)
        .AppendProperty(nameof(By), By, flags)
        .ToString();

    private bool ChangeFits() =>
        SuccessChange == true ? Context.ChangedStateSuccess : FailChange != true || !Context.ChangedStateSuccess;
}
