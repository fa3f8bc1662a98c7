namespace Mirel.Location.Config;

public enum TipiconVisibility
{
    auto = 0,
    shown = 1,
}

/// <summary>A picture in a bubble over the object.</summary>
[method: JsonConstructor]
public sealed class TokenStateTipicon(string? id, string? swf) : TokenLibObject(id, swf), ICloneable
{
    [JsonProperty("label")]
    public string? Label { get; set; }

    [JsonProperty("x")]
    public int X { get; set; }

    [JsonProperty("y")]
    public int Y { get; set; }

    [JsonProperty("z")]
    public int Z { get; set; }

    [JsonProperty("background")]
    public string? Background { get; set; }

    /// <summary>Shown: open as long as the main bar is there.</summary>
    [JsonProperty("visible")]
    public TipiconVisibility Visible { get; set; }

    /// <summary>From the object's place.</summary>
    public Vector3 Position => new(X, Y, Z);

    /// <summary>Without one the bubble stands where the picture of the object wants it.</summary>
    public bool HasPosition => Position != Vector3.Zero;

    public object Clone() => MemberwiseClone();

    protected override string ToStringWithoutParenthesis(EToString flags) => base.ToStringWithoutParenthesis(flags)
        .AddProperty("label", Label, flags)
        .AddProperty("x", X, flags)
        .AddProperty("y", Y, flags)
        .AddProperty("z", Z, flags)
        .AddProperty("background", Background, flags)
        .AddProperty("visible", Visible, flags) ?? "";
}
