using Kernova.Utils.Math;
using Mirel.Location.Config;
using Mirel.Location.Drawables;

namespace Mirel.Location;

/// <summary>Leads from an object in the scene to the object of the location.</summary>
public sealed class LocationObjectSerialized : Component
{
    public string Identifier { get; private set; } = "";

    /// <summary>Config path of the kind.</summary>
    public string Name { get; private set; } = "";

    public Vector2IntSys Position { get; private set; } = Vector2IntSys.Zero;

    public LayerEnum Layer { get; private set; }

    public DrawableBase Drawable { get; private set; } = null!;

    public void Setup(string identifier, LayerEnum layer, TokenLocationObject placement, DrawableBase drawable) =>
        (Identifier, Name, Position, Layer, Drawable) = (identifier, placement.Path, placement.Position, layer, drawable);
}
