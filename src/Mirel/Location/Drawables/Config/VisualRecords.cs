using Kernova.Utils.Math;
using Newtonsoft.Json.Linq;

namespace Mirel.Location.Drawables;

/// <summary>An object made of pictures.</summary>
[method: JsonConstructor]
public sealed class JConfigVisualStatic(
    float? transition_timeout, int? xlen, int? ylen, TypeObject? type, TokenDrawableState[]? states, JObject? state_frames,
    Vector2IntSys? bubbleOffset, OffsetTypeEnum? bubbleOffsetType)
    : JConfigVisualBase(xlen, ylen, type, states, state_frames, null, Vector2IntSys.Zero, Vector2IntSys.Zero, bubbleOffset, bubbleOffsetType)
{
    public const string VISUAL_TYPE = nameof(TypeObject.STATIC);

    /// <summary>Seconds in which one state fades into the next.</summary>
    [JsonProperty("transition_timeout")]
    public float TransitionTimeout { get; } = transition_timeout ?? 0;

    [JsonProperty("colliderSize")]
    private Vector2IntSys ColliderSize
    {
        set => SetColliderBox(value, null);
    }

    [JsonProperty("colliderCenter")]
    private Vector2IntSys ColliderCenter
    {
        set => SetColliderBox(null, value);
    }

    protected override string ToStringWithoutParenthesis(EToString flags)
    {
        string text = base.ToStringWithoutParenthesis(flags);
        return TransitionTimeout == 0 ? text : text.AddProperty("transition_timeout", TransitionTimeout, flags) ?? "";
    }
}

/// <summary>An object made of clips, one for each frame.</summary>
[method: JsonConstructor]
public sealed class JConfigVisualGAF(
    string[]? anims, TokenColliderParameters[]? colliders,
    int? xlen, int? ylen, TypeObject? type, TokenDrawableState[]? states, JObject? state_frames,
    TokenColliderParameters? colliderParameters, Vector2IntSys? colliderSize, Vector2IntSys? colliderCenter,
    Vector2IntSys? bubbleOffset, OffsetTypeEnum? bubbleOffsetType)
    : JConfigVisualBase(xlen, ylen, type, states, state_frames, colliderParameters, colliderSize, colliderCenter, bubbleOffset, bubbleOffsetType)
{
    /// <summary>Dusk doesn't dim it, as it doesn't dim the avatar.</summary>
    [JsonProperty("bright")]
    public bool IsBright { get; private set; }

    [JsonProperty("anims")]
    public List<string> AnimsList { get; } = FromArray(anims);

    /// <summary>One for each clip.</summary>
    [JsonProperty("colliders")]
    public List<TokenColliderParameters> AnimsColliderParameters { get; } = FromArray(colliders);
}

/// <summary>An object that a skeleton moves.</summary>
[method: JsonConstructor]
public sealed class JConfigVisualSpine(
    int? xlen, int? ylen, TypeObject? type, TokenDrawableState[]? states, JObject? state_frames,
    TokenColliderParameters? colliderParameters, Vector2IntSys? colliderSize, Vector2IntSys? colliderCenter,
    Vector2IntSys? bubbleOffset, OffsetTypeEnum? bubbleOffsetType)
    : JConfigVisualBase(xlen, ylen, type, states, state_frames, colliderParameters, colliderSize, colliderCenter, bubbleOffset, bubbleOffsetType)
{
    public const string VISUAL_TYPE = nameof(TypeObject.SPINE);

    [JsonProperty("anim")]
    public string? AnimationName { get; set; }

    [JsonProperty("highlight_outline_anim")]
    public string? HighlightAnimationName { get; set; }

    [JsonProperty("outline")]
    public TokenOutlineGlow? Outline { get; set; }
}

/// <summary>An object made of a template with an animator.</summary>
[method: JsonConstructor]
public sealed class JConfigVisualMechanim(
    int? xlen, int? ylen, TypeObject? type, TokenDrawableState[]? states, JObject? state_frames,
    TokenColliderParameters? colliderParameters, Vector2IntSys? colliderSize, Vector2IntSys? colliderCenter,
    Vector2IntSys? bubbleOffset, OffsetTypeEnum? bubbleOffsetType)
    : JConfigVisualBase(xlen, ylen, type, states, state_frames, colliderParameters, colliderSize, colliderCenter, bubbleOffset, bubbleOffsetType)
{
    public const string VISUAL_TYPE = nameof(TypeObject.MECHANIM);

    [JsonProperty("prefab")]
    public string? PrefabName { get; set; }

    [JsonProperty("outline")]
    public TokenOutlineGlow? Outline { get; set; }
}

[method: JsonConstructor]
public sealed class JConfigVisual3DModel(
    int? xlen, int? ylen, TypeObject? type, TokenDrawableState[]? states, JObject? state_frames,
    TokenColliderParameters? colliderParameters, Vector2IntSys? colliderSize, Vector2IntSys? colliderCenter,
    Vector2IntSys? bubbleOffset, OffsetTypeEnum? bubbleOffsetType)
    : JConfigVisualBase(xlen, ylen, type, states, state_frames, colliderParameters, colliderSize, colliderCenter, bubbleOffset, bubbleOffsetType)
{
    public const string VISUAL_TYPE = nameof(TypeObject.MODEL_3D);

    [JsonProperty("model")]
    public string? ModelName { get; set; }
}
