/*
 * Places the selected element on a left press and in each cell the pointer enters while the button
 * is held; a right press removes. During a stroke, Paint also tries to turn the element in the
 * cell just left and in the one entered, along the pointer's step. Without a held button, the tool
 * only marks where the element would go.
 */
using Match3;

namespace LevelEditor;

/// <summary>Lays the chosen element where the pointer goes; belts and the like follow the stroke.</summary>
public sealed class PaintbrushTool(EditorTab tab, BoardController boardController, EditorConfiguration configuration)
    : InstrumentBase(tab, boardController, configuration)
{
    private bool _isMouseDown;
    private bool _isPainting;
    private IntVector2 _previousCell;

    public override void OnMouseDown(int button)
    {
        switch (button)
        {
            case LeftButton:
                _isMouseDown = true;
                Paint(CurrentMousePosition);
                break;
            case RightButton:
                Remove([CurrentMousePosition]);
                break;
            default:
                Log.Error($"Mouse button {button} not supported");
                break;
        }
    }

    public override void OnMouseUp(int button) => _isMouseDown = _isPainting = false;

    public override void PutDown() => _isMouseDown = _isPainting = false;

    public override void OnMouseOver(IntVector2 cell)
    {
        // Taken before the base method overwrites CurrentMousePosition, or the step would be zero.
        _previousCell = CurrentMousePosition;
        base.OnMouseOver(cell);
        if (_isMouseDown)
        {
            _isPainting = true;
            Paint(cell);
        }
        else if (!Tab.Markers.PositionContainsMarker(cell))
        {
            Tab.Markers.ClearMarkers();
            DrawEditMarker(cell, Tab.Toolbar.SelectedToolbarElement);
        }
    }

    private void Paint(IntVector2 cell)
    {
        // The first cell stands alone and has no direction yet; later ones join the change before
        // them.
        Place([cell], combineWithPrevious: _isPainting);
        if (!_isPainting)
            return;
        var step = CurrentMousePosition - _previousCell;
        // The y axis is turned over: going from (2,3) to (2,4) gives the step (0,1) and the
        // direction (0,-1).
        var direction = new IntVector2(step.x, -step.y);
        string id = Tab.Board.GetElement(new ElementPointer(cell, Tab.Toolbar.SelectedToolbarElement.ToolbarItem.Layer));
        BoardController.TryRotateElement(id, _previousCell, direction);
        BoardController.TryRotateElement(id, CurrentMousePosition, direction);
    }
}
