using System.Text;

namespace Mirel.Tutorial.Configs;

/// <summary>A tutorial is a small machine: each state shows something and names the events that lead on.</summary>
public sealed class JConfigTutorial() : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "tutorials/";
    public const string PROPERTY_activation_events = "activation_events";
    public const string PROPERTY_closure_events = "closure_events";
    public const string PROPERTY_states = "states";
    public const string PROPERTY_restart_on_fail = "restart_on_fail";

    /// <summary>Without any it begins with the first place.</summary>
    [JsonProperty(PROPERTY_activation_events), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent> ActivationEvents { get; private set; } = [];

    /// <summary>The player knows it by now, whether it was shown or not.</summary>
    [JsonProperty(PROPERTY_closure_events), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent> ClosureEvents { get; private set; } = [];

    /// <summary>It begins with "start".</summary>
    [JsonProperty(PROPERTY_states)]
    public Dictionary<string, TokenTutorialState> States { get; private set; } = [];

    /// <summary>One that was broken off comes again in the next game.</summary>
    [JsonProperty(PROPERTY_restart_on_fail)]
    public bool NeedRestartOnFail { get; private set; }

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(PROPERTY_activation_events, ActivationEvents, flags)
        .AppendProperty(PROPERTY_closure_events, ClosureEvents, flags)
        .AppendProperty(PROPERTY_states, States, flags)
        .ToString();
}

public sealed class TokenTutorialState : TokenBase
{
    public const string PROPERTY_target = "target";
    public const string PROPERTY_listener = "listener";
    public const string PROPERTY_hold_on_target_lost = "hold_on_target_lost";

    /// <summary>Without one nothing shows: the state only waits.</summary>
    [JsonProperty(PROPERTY_target)]
    public TokenTutorialHighlight? Target { get; private set; }

    [JsonProperty(PROPERTY_listener), JsonConverter(typeof(SingleOrListConverter<TokenTutorialStateTransition>))]
    public List<TokenTutorialStateTransition>? StateTransitions { get; private set; }

    /// <summary>Wait until the target is there again; otherwise the tutorial is over as soon as it can't be seen.</summary>
    [JsonProperty(PROPERTY_hold_on_target_lost)]
    public bool HoldOnTargetLost { get; private set; }
}

public sealed class TokenTutorialStateTransition : TokenBase
{
    public const string PROPERTY_state = "state";
    public const string PROPERTY_activation_events = "activation_events";

    /// <summary>"destroy" ends the tutorial.</summary>
    [JsonProperty(PROPERTY_state)]
    public string? TargetState { get; private set; }

    /// <summary>Only what happens from now on counts.</summary>
    [JsonProperty(PROPERTY_activation_events), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent> ActivationEvents { get; private set; } = [];

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(PROPERTY_state, TargetState, flags)
        .AppendProperty(PROPERTY_activation_events, ActivationEvents, flags)
        .ToString();
}
