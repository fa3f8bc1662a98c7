using Kernova.Utils.Math;
using MessagePack;

namespace Mirel.Config;

/// <summary>The portrait of a character and its place.</summary>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public class TokenLibPerson(string? id, string? swf, float scale, bool visible, Vector2IntSys? offset, Vector2IntSys? offcet) : TokenLibObject(id, swf)
{
    [Key(2), JsonProperty("scale")]
    public float Scale { get; set; } = scale;

    [Key(3), JsonProperty("visible")]
    public bool Visible { get; set; } = visible;

    [Key(4), JsonProperty("offset")]
    public Vector2IntSys? PersonOffset { get; set; } = offset;

    /// <summary>What older files call the offset.</summary>
    [Key(5), JsonProperty("offcet")]
    public Vector2IntSys Offcet { get; set; } = offcet ?? Vector2IntSys.Zero;

    [IgnoreMember]
    public Vector2IntSys Offset => PersonOffset ?? Offcet;
}
