using Kernova.Utils.Math;

namespace Scripts.Scripting;

/// <summary>A cell that scripts can name.</summary>
public interface ILocationCell
{
    /// <summary>Null for an empty cell.</summary>
    ILocationObject? CellObject { get; }

    /// <summary>Of an object, the nearest cell of its footprint.</summary>
    Vector2IntSys Position { get; }
}

public interface IObjectWithState
{
    /// <summary>Config path of its kind.</summary>
    string Name { get; }

    string State { get; set; }

    /// <summary>0 when it has none.</summary>
    int Stage { get; }
}

/// <summary>An object of a location, as scripts see it.</summary>
public interface ILocationObject : IObjectWithState, ILocationCell
{
    bool IsActive { get; }

    Vector2IntSys Size { get; }

    bool Flip { get; }

    IReadOnlyList<string> Tags { get; }

    string ObjType { get; }
}

public interface ILocationAvatar : ILocationObject;
