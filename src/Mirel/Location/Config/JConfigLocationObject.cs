using Kernova.Utils.Math;

namespace Mirel.Location.Config;

/// <summary>One kind of objects on locations: how they behave in each of their states.</summary>
public sealed class JConfigLocationObject() : JConfigPure(null, false), IChecked
{
    public const string CONFIG_PATH = "objects/";

    [JsonProperty("type"), JsonConverter(typeof(EnumAsStringConverter<TypeEnum>))]
    public TypeEnum Type { get; set; }

    /// <summary>Takes part in the game unless its state says otherwise.</summary>
    [JsonProperty("active")]
    public bool Active { get; set; }

    /// <summary>Nobody walks through it unless its state says otherwise.</summary>
    [JsonProperty("blocking")]
    public bool Blocking { get; set; } = true;

    [JsonProperty("state")]
    public Dictionary<string, TokenState> States { get; set => field = value ?? []; } = [];

    /// <summary>Cells along x and along y.</summary>
    [JsonProperty("size"), JsonConverter(typeof(Vector2IntConverter))]
    public Vector2IntSys Size { get; set; } = Vector2IntSys.One;

    [JsonProperty("lib")]
    public TokenLib? Lib { get; set; }

    /// <summary>Key of its name.</summary>
    [JsonProperty("title")]
    public string? Title { get; set; }

    /// <summary>By the name of a frame or an animation, or by an occasion such as "move".</summary>
    [JsonProperty("sounds")]
    public Dictionary<string, string> Sounds { get; set => field = value ?? []; } = [];

    /// <summary>Groups under which its uses are counted, too.</summary>
    [JsonProperty("tags")]
    public List<string> TagList { get; set => field = value ?? []; } = [];

    public bool HasStates => States.Count > 0;

    /// <summary>The player steers an avatar whose collider is off, and needs none for what can never be used.</summary>
    public bool NeedCollider => Type == TypeEnum.AVATAR
        ? States.Values.Any(static state => !state.CanControl)
        : HasStates && (Active || States.Values.Any(static state => state.Active == true));

    public bool HasState(string? state) => state is not null && States.ContainsKey(state);

    public TokenState GetStateToken(string? state) => state is not null && States.TryGetValue(state, out var token) ? token : TokenState.Empty;

    /// <summary>What leads out of a state leads into another one.</summary>
    IEnumerable<string> IChecked.FindFaults() =>
        from state in States.Values
        from next in (string?[])[state.Click?.State, state.WaitTimer?.State, state.Script?.State, state.Script?.FailState, .. state.Listener?.Select(static l => l.State) ?? []]
        where next is not (null or "" or ObjectState.DESTROY or ObjectState.DESTROY_CLOUD) && !HasState(next)
        select $"There is no state '{next}'.";

    protected override string ToStringWithoutParenthesis(EToString flags) => base.ToStringWithoutParenthesis(flags)
        .AddProperty("type", Type, flags)
        .AddProperty("active", Active, flags)
        .AddProperty("blocking", Blocking, flags)
        .AddProperty("state", States.Keys, flags)
        .AddProperty("size", Size, flags)
        .AddProperty("tags", TagList, flags) ?? "";
}
