using Kernova.Utils.Math;
using MessagePack;

namespace Mirel.Location.Config;

/// <summary>A picture with its cell.</summary>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public sealed class TokenLibVisual(string? id, string? swf) : TokenLibObject(id, swf)
{
    [Key(2), JsonProperty("position"), JsonConverter(typeof(Vector2IntConverter))]
    public Vector2IntSys? Position { get; set; }
}
