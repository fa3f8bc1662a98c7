using System.Runtime.Serialization;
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
[JsonObject(MemberSerialization.OptIn, ItemNullValueHandling = NullValueHandling.Ignore)]
public class JConfigVisualBase : TokenBase
{
    public const int DEFAULT_XLEN = 1;
    public const int DEFAULT_YLEN = 1;

    private TokenColliderParameters _box = new();

    /// <summary>The footprint in cells.</summary>
    [JsonProperty("xlen")]
    public int XLen { get; private set; } = DEFAULT_XLEN;

    [JsonProperty("ylen")]
    public int YLen { get; private set; } = DEFAULT_YLEN;

    public Vector2IntSys Size => field ??= new Vector2IntSys(XLen, YLen);

    /// <summary>How much room it takes among the objects behind each other.</summary>
    [JsonProperty("z_depth")]
    public int ZDepth { get; set; }

    [JsonProperty("z_shift")]
    public int ZShift { get; set; }

    [JsonProperty("type"), JsonConverter(typeof(EnumAsStringConverter<TypeObject>))]
    public TypeObject Type { get; private set; }

    /// <summary>Frame n is the state at n − 1.</summary>
    [JsonProperty("states")]
    public List<TokenDrawableState> StateList { get; private set; } = [];

    [JsonProperty("animation_behaviour")]
    public AnimationBehaviourType AnimationBehaviour { get; set; }

    public TokenColliderParameters ColliderParameters => WholeCollider ?? _box;

    /// <summary>Of the speech bubble, in pixels.</summary>
    [JsonProperty("bubbleOffset")]
    public Vector2IntSys? BubbleOffset { get; set; }

    [JsonProperty("bubbleOffsetType")]
    public OffsetTypeEnum? BubbleOffsetType { get; set; } = OffsetTypeEnum.Relative;

    /// <summary>States by name, which win over the list: for each its tiles, or a single one.</summary>
    [JsonProperty("state_frames")]
    private JObject? StatesByName { get; set; }

    /// <summary>Wins over the box.</summary>
    [JsonProperty("collider")]
    private TokenColliderParameters? WholeCollider { get; set; }

    /// <summary>Of older records. Size and centre win over its own, wherever they stand.</summary>
    [JsonProperty("colliderParameters")]
    private TokenColliderParameters OlderCollider
    {
        set => _box = new() { Points = value.Points, ColliderSize = _box.ColliderSize ?? value.ColliderSize, ColliderCenter = _box.ColliderCenter ?? value.ColliderCenter };
    }

    [JsonProperty("colliderSize")]
    private Vector2IntSys ColliderSize { set => _box.ColliderSize = value; }

    [JsonProperty("colliderCenter")]
    private Vector2IntSys ColliderCenter { set => _box.ColliderCenter = value; }

    public Vector2IntSys GetBubbleOffset() => BubbleOffset ?? Vector2IntSys.Zero;

    public TokenDrawableState? GetStateForIndex(int idx) => idx >= 0 && idx < StateList.Count ? StateList[idx] : null;

    /// <summary>Leaves the record as one that describes no collider.</summary>
    public virtual void RemoveCollidersData() => (WholeCollider, _box) = (null, new());

    public void RemoveBubbleOffsetData() => (BubbleOffset, BubbleOffsetType) = (null, null);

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

    [OnDeserialized]
    private void HandleRead(StreamingContext context)
    {
        if (StatesByName is not null)
            StateList = [.. StatesByName.Properties().Select(ToState)];
    }

    private static TokenDrawableState ToState(JProperty state)
    {
        var tiles = state.Value is JArray list ? list.ToObject<TokenDrawableTile[]>()! : [state.Value.ToObject<TokenDrawableTile>()!];
        return new TokenDrawableState(state.Name, [tiles]);
    }
}
