/*
 * Fills a connected patch of cells that hold the same element in one layer. OnMouseOver finds the
 * patch and marks it in _preview; releasing the left button fills it, pressing the right one
 * empties it. Leaving the board or putting the tool down drops the preview, so a later click does
 * nothing until the pointer is over a cell again.
 */
using Match3;

namespace LevelEditor;

/// <summary>Fills a patch of equal cells; it shows beforehand which.</summary>
public sealed class FillTool(EditorTab tab, BoardController boardController, EditorConfiguration configuration)
    : InstrumentBase(tab, boardController, configuration)
{
    private static readonly IntVector2[] Neighbours = [IntVector2.Left, IntVector2.Right, IntVector2.Up, IntVector2.Down];

    private List<IntVector2>? _preview;
    private bool _isMouseDown;

    public override void OnMouseDown(int button)
    {
        _isMouseDown = true;
        if (button == RightButton && _preview is not null)
            Remove(_preview);
    }

    public override void OnMouseUp(int button)
    {
        // The press must have come while this tool was in hand, as PutDown resets the flag.
        if (button == LeftButton && _isMouseDown && _preview is not null)
            Place(_preview);
        _isMouseDown = false;
    }

    public override void PutDown() => (_isMouseDown, _preview) = (false, null);

    public override void OnMouseOver(IntVector2 cell)
    {
        CurrentMousePosition = cell;
        // Inside the marked patch the preview still holds, which saves a new search at each cell.
        if (Tab.Markers.PositionContainsMarker(cell))
            return;
        Tab.Markers.ClearMarkers();
        var element = Tab.Toolbar.SelectedToolbarElement;
        // Only elements of one cell can fill. With the layer on Auto, the element's own layer is
        // searched.
        _preview = element.Element.Size == IntVector2.One
            ? FindPatch(cell, Tab.Toolbar.SelectedLayer == Layer.Auto ? element.ToolbarItem.Layer : Tab.Toolbar.SelectedLayer)
            : null;
        foreach (var marked in _preview ?? [])
            DrawEditMarker(marked, element);
        base.OnMouseOver(cell);
    }

    public override void OnMouseExitBoard()
    {
        base.OnMouseExitBoard();
        _preview = null;
    }

    protected override void ShowElementConflicts(IntVector2 cell)
    {
        foreach (var marked in _preview ?? [])
            base.ShowElementConflicts(marked);
    }

    private List<IntVector2> FindPatch(IntVector2 start, Layer layer)
    {
        string id = Tab.Board.GetElement(new ElementPointer(start, layer));
        var patch = new List<IntVector2>();
        var next = new Stack<IntVector2>([start]);
        while (next.TryPop(out var cell))
        {
            // The edge is tested before the cell is read, since neighbours may lie outside. Of two
            // equal cells, each pushes the other again; patch.Contains drops the repeat and so
            // ends the loop.
            if (!Tab.Board.Contains(cell) || Tab.Board.GetElement(new ElementPointer(cell, layer)) != id || patch.Contains(cell))
                continue;
            if (layer != Layer.Board && !Tab.Board.NodeHasElementInBoardLayer(cell))
                continue;
            patch.Add(cell);
            foreach (var step in Neighbours)
                next.Push(cell + step);
        }
        return patch;
    }
}
