/*
 * Keeps the marked cells and announces each as it comes and goes, so that a view can follow
 * without asking.
 */
using Match3;

namespace LevelEditor;

/// <summary>Where the next click would lay the chosen element.</summary>
public sealed class EditMarkers
{
    private readonly List<IntVector2> _cells = [];

    public event Action<IntVector2, BoardElement>? OnEditMarkerAdded;

    public event Action<IntVector2>? OnEditMarkerRemoved;

    public void AddMarker(IntVector2 cell, BoardElement element)
    {
        if (PositionContainsMarker(cell))
            return;
        _cells.Add(cell);
        OnEditMarkerAdded?.Invoke(cell, element);
    }

    public void ClearMarkers()
    {
        // The list is cleared only after the loop, so handlers must not add markers: that would
        // break the enumeration.
        foreach (var cell in _cells)
            OnEditMarkerRemoved?.Invoke(cell);
        _cells.Clear();
    }

    public bool PositionContainsMarker(IntVector2 cell) => _cells.Contains(cell);
}
