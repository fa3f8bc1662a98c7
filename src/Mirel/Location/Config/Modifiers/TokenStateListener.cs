namespace Mirel.Location.Config;

/// <summary>Something happens in the game.</summary>
public sealed class TokenStateListener : TokenStateModifier, ICloneable
{
    /// <summary>All must have happened.</summary>
    [JsonProperty("activation_events", ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public List<TokenEvent> ActivationEventsList { get; set => field = [.. (value ?? []).Where(static condition => condition is not null)]; } = [];

    /// <summary>A call by name that must have been sent.</summary>
    [JsonProperty("call")]
    public string? Call { get; set; }

    /// <summary>Events are counted down in a copy, so that the config stays as it is.</summary>
    public object Clone() => new TokenStateListener
    {
        State = State,
        Call = Call,
        DropList = DropList.CloneList()!,
        DispatchList = DispatchList.CloneList()!,
        ActivationEventsList = ActivationEventsList.CloneList()!,
    };

    protected override string ToStringWithoutParenthesis(EToString flags) => base.ToStringWithoutParenthesis(flags)
        .AddProperty("activation_events", ActivationEventsList, flags).AddProperty("call", Call, flags) ?? "";
}
