namespace Engine;

/// <summary>A light without a place, shining along the forward (z) axis of its object. The last one switched on lights all 3D models.</summary>
public sealed class Sunlight : Component
{
    private static readonly Sunlight Plain = new();

    [Authored]
    public Color Color { get; set; } = Color.White;

    /// <summary>Of the sides that the light does not reach.</summary>
    [Authored]
    public Color Shade { get; set; } = new(0.45f, 0.42f, 0.55f);

    internal static Sunlight Current => Game.Current.Drawing.Lights is [.., var last] ? last : Plain;

    /// <summary>From the upper left and before the scene where nothing else is said.</summary>
    internal Vector3 Towards => this == Plain ? Vector3.Normalize(new Vector3(-0.5f, 0.8f, -0.9f)) : -Vector3.Transform(Vector3.UnitZ, Owner.Rotation);

    private protected override void Join() => Game.Current.Drawing.Lights.Add(this);

    private protected override void Leave() => Game.Current.Drawing.Lights.Remove(this);
}

/// <summary>The meshes on its object and below are one 3D model: near parts hide far ones, and all takes one place in the order.</summary>
public sealed class Solid : DrawUnit
{
    protected internal override bool IsSolid => true;
}
