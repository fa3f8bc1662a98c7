using System.Runtime.Serialization;
using Kernova.Utils.Math;

namespace Mirel.Location;

/// <summary>An object of a location that has changed, moved or gone.</summary>
public sealed class TokenCachedObject : TokenBase, ICloneable
{
    /// <summary>Config path, "@" and the cell where the object was placed first, such as "objects/barrel@7_3".</summary>
    [JsonProperty("identifier")]
    public string? Identifier { get; set; }

    [JsonProperty("position"), JsonConverter(typeof(Vector2IntConverter))]
    public Vector2IntSys? Position { get; set; }

    [JsonProperty("direction"), JsonConverter(typeof(Vector2IntConverter))]
    public Vector2IntSys? Direction { get; set; }

    [JsonProperty("exist")]
    public bool IsExist { get; set; }

    [JsonProperty("state")]
    public string? State { get; set; }

    /// <summary>In Unix seconds; none when the state lasts.</summary>
    [JsonProperty("stateEndTime")]
    public int? StateEndTime { get; set; }

    /// <summary>How many seconds the state lasts as a whole.</summary>
    [JsonProperty("stateLength", NullValueHandling = NullValueHandling.Ignore)]
    public int? StateLength { get; set; }

    [JsonProperty("flip")]
    public bool Flip { get; set; }

    /// <summary>Config path of the object's kind.</summary>
    public string? Path => Identifier?.Split('@') is { Length: > 1 } parts ? parts[0] : null;

    public object Clone() => MemberwiseClone();

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        $"tco, Path: {Path}, Position: {Position}, Identifier: {Identifier}, IsExist: {IsExist}";

    [OnDeserialized]
    private void HandleRead(StreamingContext context)
    {
        if (Identifier is null)
            Log.Error("Savegame contains object with null identifier", this);
    }
}
