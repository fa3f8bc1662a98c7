/*
 * Keeps a rectangle of chosen cells between the pressed cell and the pointer. The cells lie in
 * Tab.Selection, and the wheel, the Delete key and a newly chosen element act on all of them.
 * PutDown ends only the drag; ToolsController clears the selection when an instrument of another
 * type is taken.
 */
using Match3;

namespace LevelEditor;

/// <summary>Chooses cells, to change all of them at once.</summary>
public sealed class SelectionTool(EditorTab tab, BoardController boardController, EditorConfiguration configuration)
    : InstrumentBase(tab, boardController, configuration)
{
    private bool _isSelecting;
    private IntVector2 _start;

    private static bool IsAdditiveMode => KeyboardCommands.IsControlHeld;

    public void ClearSelection() => Tab.Selection.Clear();

    public override void OnMouseDown(int button)
    {
        if (button != LeftButton)
            return;
        if (!IsAdditiveMode)
            ClearSelection();
        _start = CurrentMousePosition;
        Tab.Selection.Add(_start);
        _isSelecting = true;
    }

    public override void OnMouseUp(int button)
    {
        _isSelecting = false;
        if (button == RightButton)
            ClearSelection();
    }

    public override void PutDown() => _isSelecting = false;

    public override void OnMouseOver(IntVector2 cell)
    {
        base.OnMouseOver(cell);
        if (!_isSelecting)
            return;
        // Starting afresh at each cell lets the rectangle shrink when the pointer comes back. With
        // Control held, cells once touched stay chosen.
        if (!IsAdditiveMode)
            ClearSelection();
        // Min and Max allow a drag in any direction: from (3,1) to (1,2), x runs 1 to 3 and y 1 to
        // 2, six cells.
        for (int x = Math.Min(_start.x, cell.x); x <= Math.Max(_start.x, cell.x); x++)
            for (int y = Math.Min(_start.y, cell.y); y <= Math.Max(_start.y, cell.y); y++)
                Tab.Selection.Add(new IntVector2(x, y));
    }

    public override void OnMouseScroll(int step)
    {
        if (Tab.Selection.Count == 0)
            base.OnMouseScroll(step);
        else
            BoardController.ScrollElementOnBoard(step, Tab.Toolbar.SelectedLayer, Tab.Selection.GetSelection());
    }

    public override void OnSelectedToolbarItemChanged()
    {
        if (Tab.Selection.Count > 0)
            Place(Tab.Selection.GetSelection());
    }

    public override void OnControlOrFunctionKeyDown(Key key)
    {
        // The pattern binds before the &&, so A is needed with either Control key. This method
        // runs in every frame while the key is held; testing for the press of A keeps SelectAll
        // from switching back and forth.
        if (key is Key.LeftControl or Key.RightControl && Input.WasPressed(Key.A))
            SelectAll();
        else if (key == Key.Delete && Tab.Selection.Count > 0)
            Remove(Tab.Selection.GetSelection());
    }

    protected override void ShowElementConflicts(IntVector2 cell)
    {
    }

    /// <summary>All cells, or none when all are.</summary>
    private void SelectAll()
    {
        var (board, selection) = (Tab.Board, Tab.Selection);
        // Relies on a cell added twice being counted once, as drags with Control do add cells
        // again.
        if (selection.Count == board.Width * board.Height)
        {
            ClearSelection();
            return;
        }
        foreach (var cell in board.Cells)
            selection.Add(cell);
    }
}
