namespace Mirel.Location.Drawables;

/// <summary>The light that lies on a location: all its pictures are multiplied by one colour, but for those that shine themselves.</summary>
public static class LocationLight
{
    private const string STATIC_FLOOR_MATERIAL = "Location/Floor";
    private const string ThingsMaterial = "Location/Things";

    /// <summary>What shines stands before all objects, and before whatever dims them.</summary>
    public const float SHINE_Z = -45;

    public static Material Things => Assets.Get<Material>(ThingsMaterial)!;

    /// <summary>Of tiles that fill their cell: they lie edge to edge.</summary>
    public static Material Floor => Assets.Get<Material>(STATIC_FLOOR_MATERIAL)!;

    /// <summary>How strong lamps and the like look in this light, from 0 to 1.</summary>
    public static float Shine { get; set; } = 1;

    public static Color Color
    {
        get => Things.Color;
        set => Things.Color = Floor.Color = value;
    }
}

/// <summary>A picture that adds its light to all behind it. Its place in depth is its own, whatever it hangs on.</summary>
public sealed class ShineRenderer : Graphic
{
    public ShineRenderer() => Additive = true;

    public Sprite? Sprite
    {
        get;
        set
        {
            field = value;
            MarkChanged();
        }
    }

    protected override float Depth => LocationLight.SHINE_Z;

    protected override Color DrawnColor => Color with { A = Color.A * LocationLight.Shine };

    protected override void Build(Mesh mesh)
    {
        if (Sprite is not null)
            mesh.Add(Sprite, Sprite.Frame, Tint.White);
    }
}
