using Kernova.Utils.Math;

namespace Mirel.Location.Drawables;

/// <summary>A coloured rim behind a skeleton, and a glow behind both.</summary>
public sealed class TokenOutlineGlow : TokenBase
{
    private const float DEFAULT_THICKNESS = 0.006f;
    private const float LeastThickness = 0.001f;

    [JsonProperty("enabled")]
    public bool Enabled { get; set; }

    /// <summary>"#ffcc00", or the name of a colour.</summary>
    [JsonProperty("color")]
    public string? ColorString { get; set; }

    /// <summary>From the skeleton's place.</summary>
    [JsonProperty("glow_position"), JsonConverter(typeof(Vector2IntConverter))]
    public Vector2IntSys GlowPosition { get; set; } = new(0, 100);

    [JsonProperty("glow_scale")]
    public float GlowScale { get; set; } = 1;

    /// <summary>As part of the height of what is drawn.</summary>
    public float Thickness => SpineThickness < LeastThickness ? DEFAULT_THICKNESS : SpineThickness;

    public Color Color
    {
        get
        {
            try
            {
                return ColorString.IsFilled() ? Color.Parse(ColorString) : Color.White;
            }
            catch (FormatException)
            {
                return Color.White;
            }
        }
    }

    [JsonProperty("thickness")]
    private float SpineThickness { get; set; }
}
