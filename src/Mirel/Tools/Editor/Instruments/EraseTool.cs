/*
 * Erases the touched cell on a left press and goes on along the drag until the button is released
 * or another instrument is taken.
 */
using Match3;

namespace LevelEditor;

/// <summary>Takes away what the pointer touches.</summary>
public sealed class EraseTool(EditorTab tab, BoardController boardController, EditorConfiguration configuration)
    : InstrumentBase(tab, boardController, configuration)
{
    private bool _isErasing;

    public override void OnMouseDown(int button)
    {
        if (button != LeftButton)
            return;
        Remove([CurrentMousePosition]);
        _isErasing = true;
    }

    public override void OnMouseUp(int button) => _isErasing = false;

    public override void PutDown() => _isErasing = false;

    public override void OnMouseOver(IntVector2 cell)
    {
        base.OnMouseOver(cell);
        // Joined to the removal before it, so that one stroke counts as one change.
        if (_isErasing)
            Remove([cell], combineWithPrevious: true);
    }

    protected override void ShowElementConflicts(IntVector2 cell)
    {
    }
}
