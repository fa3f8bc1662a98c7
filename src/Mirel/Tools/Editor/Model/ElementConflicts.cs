/*
 * Remembers which slots were announced as conflicts, so that Clear can take back each of them.
 */
namespace LevelEditor;

/// <summary>What the chosen element would push away under the pointer.</summary>
public sealed class ElementConflicts
{
    private readonly HashSet<ElementPointer> _marked = [];

    public event Action<ElementPointer>? OnElementMarkedAsConflict;

    public event Action<ElementPointer>? OnElementUnmarkedAsConflict;

    public void AddElement(IEnumerable<ElementPointer> pointers)
    {
        foreach (var pointer in pointers)
        {
            // A slot given twice is kept once: it is announced twice here, but taken back once by
            // Clear.
            _marked.Add(pointer);
            OnElementMarkedAsConflict?.Invoke(pointer);
        }
    }

    public void Clear()
    {
        foreach (var pointer in _marked)
            OnElementUnmarkedAsConflict?.Invoke(pointer);
        _marked.Clear();
    }
}
