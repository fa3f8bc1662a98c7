using Kernova.Utils.Math;

namespace Mirel.Location.Drawables;

/// <summary>One picture of a state.</summary>
public sealed class TokenDrawableTile : TokenBase
{
    /// <summary>Where the picture begins, its empty margins included: pixels to the right of the object's place.</summary>
    [JsonProperty("x")]
    public float X { get; set; }

    /// <summary>The same, pixels below the object's place.</summary>
    [JsonProperty("y")]
    public float Y { get; set; }

    [JsonProperty("tile")]
    public string? Tile { get; set; }

    /// <summary>Mirrored from left to right.</summary>
    [JsonProperty("fx")]
    public bool Fx { get; set; }

    /// <summary>Upside down.</summary>
    [JsonProperty("fy")]
    public bool Fy { get; set; }

    [JsonProperty("skin")]
    public string? Skin { get; set; }

    [JsonProperty("poly_collider")]
    public bool NeedsPolygonCollider { get; set; }

    /// <summary>Shows that the object can be used.</summary>
    [JsonProperty("is_outline")]
    public bool IsOutline { get; set; }

    /// <summary>Pulses now and then.</summary>
    [JsonProperty("is_glow")]
    public bool IsGlow { get; set; }

    /// <summary>Adds its colours to what lies behind.</summary>
    [JsonProperty("light")]
    public bool IsLight { get; set; }

    /// <summary>No dusk dims it.</summary>
    [JsonProperty("bright")]
    public bool IsBright { get; set; }

    protected override string ToStringWithoutParenthesis(EToString flags)
    {
        string? text = base.ToStringWithoutParenthesis(flags);
        if (X != 0)
            text = text.AddProperty("x", X, flags);
        if (Y != 0)
            text = text.AddProperty("y", Y, flags);
        text = text.AddProperty("tile", Tile, flags);
        if (Fx)
            text = text.AddProperty("fx", Fx, flags);
        if (Fy)
            text = text.AddProperty("fy", Fy, flags);
        text = text.AddProperty("skin", Skin, flags);
        return text + (NeedsPolygonCollider ? " poly_collider" : "") + (IsOutline ? " outline" : "") + (IsGlow ? " glow" : "");
    }
}

/// <summary>The pictures that show one state of an object, the farthest first.</summary>
public sealed class TokenDrawableState : TokenBase
{
    /// <summary>A tile of this name shows nothing: the object's bubble points there.</summary>
    public const string PLACEHOLDER_DEFAULT_NAME = "placeholder_default";

    /// <summary>The same for its tip icon.</summary>
    public const string PLACEHOLDER_TIP_NAME = "placeholder_tip";

    private readonly Vector2IntSys? _defaultPlaceholderOffset;
    private readonly Vector2IntSys? _tipPlaceholderOffset;

    /// <param name="frames">Only the first one counts.</param>
    [JsonConstructor]
    public TokenDrawableState(string? id, TokenDrawableTile[][]? frames)
    {
        Id = id;
        var tiles = frames is [{ } first, ..] ? first : [];
        _defaultPlaceholderOffset = FindPlaceholder(tiles, PLACEHOLDER_DEFAULT_NAME);
        _tipPlaceholderOffset = FindPlaceholder(tiles, PLACEHOLDER_TIP_NAME);
        FrameList = [.. tiles.Where(static tile => tile.Tile is not (PLACEHOLDER_DEFAULT_NAME or PLACEHOLDER_TIP_NAME))];
    }

    [JsonProperty("id")]
    public string? Id { get; }

    public TokenDrawableTile[] FrameList { get; }

    /// <summary>From the object's place, y up; (0, 0) without one.</summary>
    public Vector2 GetBubblePlaceholder() => ToWorld(_defaultPlaceholderOffset);

    /// <summary>The bubble's place serves where the tip has none of its own.</summary>
    public Vector3 GetTipPlaceholder()
    {
        var tip = ToWorld(_tipPlaceholderOffset);
        return new Vector3(tip != Vector2.Zero ? tip : GetBubblePlaceholder(), 0);
    }

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        base.ToStringWithoutParenthesis(flags).AddProperty("id", Id, flags).AddProperty("frames", FrameList, flags) ?? "";

    private static Vector2IntSys? FindPlaceholder(TokenDrawableTile[] tiles, string name) =>
        Array.FindLast(tiles, tile => tile.Tile == name) is { } tile ? new Vector2IntSys((int)tile.X, (int)tile.Y) : null;

    private static Vector2 ToWorld(Vector2IntSys? offset) => offset is null ? Vector2.Zero : new Vector2(offset.X, -offset.Y);
}
