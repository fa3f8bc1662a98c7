/*
 * Keeps a set of selected cells and tells listeners of changes.
 */
using Match3;

namespace LevelEditor;

/// <summary>The cells that the next instruction is for.</summary>
public sealed class Selection
{
    private readonly HashSet<IntVector2> _cells = [];

    public event Action<IntVector2, bool>? OnSelectionChanged;

    public int Count => _cells.Count;

    public void Add(IntVector2 cell)
    {
        // Adding a selected cell again changes nothing but is still announced, unlike removing one
        // that isn't selected.
        _cells.Add(cell);
        OnSelectionChanged?.Invoke(cell, true);
    }

    public void Remove(IntVector2 cell)
    {
        if (_cells.Remove(cell))
            OnSelectionChanged?.Invoke(cell, false);
    }

    public void Clear()
    {
        // GetSelection gives a copy, so Remove can change the set during the loop.
        foreach (var cell in GetSelection())
            Remove(cell);
    }

    public bool IsSelected(IntVector2 cell) => _cells.Contains(cell);

    public List<IntVector2> GetSelection() => [.. _cells];
}
