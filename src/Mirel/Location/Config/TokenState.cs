using System.Globalization;
using Kernova.Utils.Math;
using Newtonsoft.Json.Linq;

namespace Mirel.Location.Config;

/// <summary>One state of a kind of objects: how they are in it and what leads out of it. At most one of click, listener, timer and script.</summary>
public sealed class TokenState : TokenBase
{
    /// <summary>Stands for every state that a kind doesn't define.</summary>
    public static readonly TokenState Empty = new(null);

    /// <param name="frame">The number of a frame, or the name of a frame or an animation.</param>
    [JsonConstructor]
    public TokenState(JToken? frame)
    {
        FrameIndex = frame?.Type == JTokenType.Integer ? unchecked((int)(long)frame) : null;
        FrameName = frame?.Type == JTokenType.String ? (string?)frame : null;
    }

    /// <summary>Null leaves it to the kind, as it does with the next one and the size.</summary>
    [JsonProperty("active")]
    public bool? Active { get; set; }

    [JsonProperty("blocking")]
    public bool? Blocking { get; set; }

    /// <summary>The player steers the avatar while it is in this state.</summary>
    [JsonProperty("controllable")]
    public bool CanControl { get; set; }

    [JsonProperty("click")]
    public TokenStateClick? Click { get; set; }

    [JsonProperty("listener"), JsonConverter(typeof(SingleOrListConverter<TokenStateListener>))]
    public List<TokenStateListener>? Listener { get; set; }

    [JsonProperty("timer")]
    public TokenStateTimer? WaitTimer { get; set; }

    [JsonProperty("script")]
    public TokenStateScript? Script { get; set; }

    /// <summary>There is something to do for the avatar. What answers from afar, as a cat does, is never done.</summary>
    [JsonIgnore]
    public bool HasTask => Click is { IsRemoteInteractionEnabled: false } || Script is not null;

    /// <summary>1 for the usual speed.</summary>
    [JsonProperty("speed")]
    public float? MoveSpeed { get; set; }

    [JsonProperty("tipicon")]
    public TokenStateTipicon? TipIcon { get; set; }

    /// <summary>From 1.</summary>
    public int? FrameIndex { get; }

    public string? FrameName { get; }

    /// <summary>Parts of a model that show in this state alone.</summary>
    [JsonProperty("extra_visuals")]
    public string[]? ExtraVisuals { get; set; }

    [JsonProperty("size"), JsonConverter(typeof(Vector2IntConverter))]
    public Vector2IntSys? Size { get; set; }

    [JsonProperty("scale")]
    public float? Scale { get; set; }

    protected override string ToStringWithoutParenthesis(EToString flags) => base.ToStringWithoutParenthesis(flags)
        .AddProperty("active", Active, flags)
        .AddProperty("blocking", Blocking, flags)
        .AddProperty("click", Click, flags)
        .AddProperty("listener", Listener, flags)
        .AddProperty("timer", WaitTimer, flags)
        .AddProperty("script", Script, flags)
        .AddProperty("frame", FrameIndex?.ToString(CultureInfo.InvariantCulture) ?? FrameName, flags) ?? "";
}
