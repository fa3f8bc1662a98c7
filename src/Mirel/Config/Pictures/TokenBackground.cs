using Kernova.Utils.Math;

namespace Mirel.Config;

/// <summary>The picture of a window.</summary>
public sealed class TokenBackground : TokenBase
{
    public const int DEFAULT_HEIGHT = 500;

    [JsonProperty("image")]
    public string? Image { get; set; }

    [JsonProperty("height")]
    public int Height { get; set; } = DEFAULT_HEIGHT;

    [JsonProperty("position"), JsonConverter(typeof(Vector2IntConverter))]
    public Vector2IntSys Position { get; set; } = Vector2IntSys.Zero;
}
