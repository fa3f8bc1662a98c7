using Kernova.Utils.Math;

namespace Mirel.Location.Drawables;

public enum ColliderType
{
    Box = 0,
    Polygon = 1,
    Null = 2,
}

/// <summary>Where an object can be tapped, in pixels from its place.</summary>
public sealed class TokenColliderParameters : TokenBase
{
    /// <summary>The corners of a polygon; with fewer than three the box counts.</summary>
    [JsonProperty("points"), JsonConverter(typeof(Vector2IntListConverter))]
    public List<Vector2IntSys> Points { get; set => field = value ?? []; } = [];

    [JsonProperty("size"), JsonConverter(typeof(Vector2IntConverter))]
    public Vector2IntSys? ColliderSize { get; set; }

    [JsonProperty("center"), JsonConverter(typeof(Vector2IntConverter))]
    public Vector2IntSys? ColliderCenter { get; set; }

    public ColliderType GetColliderType() => this switch
    {
        { Points.Count: > 2 } => ColliderType.Polygon,
        { ColliderSize: { X: > 0, Y: >= 1 } } => ColliderType.Box,
        _ => ColliderType.Null,
    };

    protected override string ToStringWithoutParenthesis(EToString flags) => base.ToStringWithoutParenthesis(flags)
        .AddProperty("points", Points, flags).AddProperty("size", ColliderSize, flags).AddProperty("center", ColliderCenter, flags) ?? "";
}
