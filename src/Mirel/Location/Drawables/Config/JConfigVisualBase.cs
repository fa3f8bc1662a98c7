using Kernova.Utils.Math;
using Newtonsoft.Json.Linq;

namespace Mirel.Location.Drawables;

/// <summary>Which drawable shows an object.</summary>
public enum TypeObject
{
    STATIC = 0,
    GAFCHAR = 1,
    GAFASSEMBLY = 2,
    GAFAVATAR = 3,
    SPINE = 4,
    MECHANIM = 5,
    MODEL_3D = 6,
}

public enum AnimationBehaviourType
{
    /// <summary>Walks, idles and the like, and looks where it goes.</summary>
    Character = 0,
    Thing = 1,
}

public enum OffsetTypeEnum
{
    /// <summary>From the upper edge of the picture.</summary>
    Relative = 0,

    /// <summary>From the object's place.</summary>
    Absolute = 1,
}

/// <summary>How a kind of objects looks.</summary>
public class JConfigVisualBase : TokenBase
{
    public const int DEFAULT_XLEN = 1;
    public const int DEFAULT_YLEN = 1;

    private TokenColliderParameters? _colliderParameters;

    /// <param name="state_frames">States by name in place of a list: for each its tiles, or a single one.</param>
    [JsonConstructor]
    public JConfigVisualBase(
        int? xlen, int? ylen, TypeObject? type, TokenDrawableState[]? states, JObject? state_frames,
        TokenColliderParameters? colliderParameters, Vector2IntSys? colliderSize, Vector2IntSys? colliderCenter,
        Vector2IntSys? bubbleOffset, OffsetTypeEnum? bubbleOffsetType)
    {
        XLen = xlen ?? DEFAULT_XLEN;
        YLen = ylen ?? DEFAULT_YLEN;
        Size = new Vector2IntSys(XLen, YLen);
        Type = type ?? TypeObject.STATIC;
        _colliderParameters = colliderParameters ?? new TokenColliderParameters();
        SetColliderBox(colliderSize, colliderCenter);
        StateList = state_frames is null ? FromArray(states) : [.. state_frames.Properties().Select(ToState)];
        BubbleOffset = bubbleOffset;
        BubbleOffsetType = bubbleOffsetType ?? OffsetTypeEnum.Relative;
    }

    /// <summary>The footprint in cells.</summary>
    [JsonProperty("xlen")]
    public int XLen { get; }

    [JsonProperty("ylen")]
    public int YLen { get; }

    public Vector2IntSys Size { get; }

    /// <summary>How much room it takes among the objects behind each other.</summary>
    [JsonProperty("z_depth")]
    public int ZDepth { get; set; }

    [JsonProperty("z_shift")]
    public int ZShift { get; set; }

    [JsonProperty("type"), JsonConverter(typeof(EnumAsStringConverter<TypeObject>))]
    public TypeObject Type { get; }

    /// <summary>Frame n is the state at n − 1.</summary>
    [JsonProperty("states")]
    public List<TokenDrawableState> StateList { get; }

    [JsonProperty("animation_behaviour")]
    public AnimationBehaviourType AnimationBehaviour { get; set; }

    public TokenColliderParameters ColliderParameters => _colliderParameters ?? new TokenColliderParameters();

    /// <summary>Of the speech bubble, in pixels.</summary>
    [JsonProperty("bubbleOffset")]
    public Vector2IntSys? BubbleOffset { get; set; }

    [JsonProperty("bubbleOffsetType")]
    public OffsetTypeEnum? BubbleOffsetType { get; set; }

    /// <summary>Replaces all that other keys have said. Not named like a constructor's parameter, or the JSON reader would hand it over there.</summary>
    [JsonProperty("collider")]
    private TokenColliderParameters WholeCollider
    {
        set => _colliderParameters = value;
    }

    public Vector2IntSys GetBubbleOffset() => BubbleOffset ?? Vector2IntSys.Zero;

    public TokenDrawableState? GetStateForIndex(int idx) => idx >= 0 && idx < StateList.Count ? StateList[idx] : null;

    /// <summary>Null keeps what is there.</summary>
    protected void SetColliderBox(Vector2IntSys? size, Vector2IntSys? center)
    {
        _colliderParameters ??= new TokenColliderParameters();
        _colliderParameters.ColliderSize = size ?? _colliderParameters.ColliderSize;
        _colliderParameters.ColliderCenter = center ?? _colliderParameters.ColliderCenter;
    }

    protected override string ToStringWithoutParenthesis(EToString flags)
    {
        string? text = base.ToStringWithoutParenthesis(flags);
        if (XLen != DEFAULT_XLEN)
            text = text.AddProperty("xlen", XLen, flags);
        if (YLen != DEFAULT_YLEN)
            text = text.AddProperty("ylen", YLen, flags);
        if (Type != TypeObject.STATIC)
            text = text.AddProperty("type", Type, flags);
        text = text.AddProperty("states", StateList, flags).AddProperty("collider", ColliderParameters, flags);
        if (BubbleOffsetType != OffsetTypeEnum.Relative)
            text = text.AddProperty("bubbleOffsetType", BubbleOffsetType, flags);
        if (GetBubbleOffset() != Vector2IntSys.Zero)
            text = text.AddProperty("bubbleOffset", BubbleOffset, flags);
        return text ?? "";
    }

    private static TokenDrawableState ToState(JProperty state)
    {
        var tiles = state.Value is JArray list ? list.ToObject<TokenDrawableTile[]>()! : [state.Value.ToObject<TokenDrawableTile>()!];
        return new TokenDrawableState(state.Name, [tiles]);
    }
}
