using System.Diagnostics.CodeAnalysis;
using Scripts.Scripting;

namespace GameCore.Scripting;

/// <summary>Objects that a case has selected under a name.</summary>
public sealed class SelectedObjectsLists
{
    public const char VAR_PREFIX = '_';

    /// <summary>Where the objects are; null for items, and for objects of several locations.</summary>
    public ILocation? Location { get; init; }

    public IReadOnlyList<ILocationObject>? LocObjects { get; init; }

    public IReadOnlyList<IInventoryObject>? InventoryObjects { get; init; }

    /// <summary>The name belongs to the run of a case, and not to the location.</summary>
    public static bool IsVar([NotNullWhen(true)] string? name) => name is [VAR_PREFIX, ..];

    public SelectedObjectsLists Concat(SelectedObjectsLists other) => new()
    {
        Location = Location is null || other.Location is null || Location.LocationName == other.Location.LocationName ? Location ?? other.Location : null,
        LocObjects = Join(LocObjects, other.LocObjects),
        InventoryObjects = Join(InventoryObjects, other.InventoryObjects),
    };

    private static IReadOnlyList<T>? Join<T>(IReadOnlyList<T>? first, IReadOnlyList<T>? second) =>
        first is null || second is null ? first ?? second : [.. first, .. second];
}
