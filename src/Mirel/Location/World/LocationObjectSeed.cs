using Kernova.Utils.Math;

namespace Mirel.Location;

/// <summary>Who an object is, for all its life.</summary>
/// <param name="Id">Its kind and the cell where it was placed first; it stays when the object moves.</param>
/// <param name="Name">Config path of its kind.</param>
/// <param name="Position">Its first cell.</param>
/// <param name="State">The one it starts in.</param>
public sealed record LocationObjectSeed(string Id, string Name, Vector2IntSys Position, LayerEnum Layer, string State)
{
    public const string START_STATE = "start";

    public LocationObjectSeed(LocationObjectSerialized placed, string? state)
        : this(placed.Identifier, placed.Name, placed.Position, placed.Layer, state.IsFilled() ? state : START_STATE)
    {
    }

    public static LayerEnum GetLayerForObjectType(TypeEnum type) => type switch
    {
        TypeEnum.FOW_DECOR => LayerEnum.FOW_DECOR,
        TypeEnum.TOPFLOOR => LayerEnum.TOPFLOORS,
        TypeEnum.FLOOR => LayerEnum.FLOORS,
        _ => LayerEnum.OBJECTS,
    };

    public static string GetIdentifier(string path, Vector2IntSys cell) => $"{path}@{cell.X}_{cell.Y}";
}
