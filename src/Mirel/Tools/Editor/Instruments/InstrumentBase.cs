using Match3;

namespace LevelEditor;

/// <summary>Says what the pointer does on the board. It changes nothing itself, but asks the board's controller.</summary>
public abstract class InstrumentBase(EditorTab tab, BoardController boardController, EditorConfiguration configuration)
{
    public const int LeftButton = 0;
    public const int RightButton = 1;

    public IntVector2 CurrentMousePosition { get; protected set; }

    protected EditorTab Tab => tab;

    protected BoardController BoardController => boardController;

    protected EditorConfiguration EditorConfiguration => configuration;

    public abstract void OnMouseDown(int button);

    public abstract void OnMouseUp(int button);

    public virtual void OnMouseOver(IntVector2 cell)
    {
        CurrentMousePosition = cell;
        tab.ElementConflicts.Clear();
        ShowElementConflicts(cell);
    }

    public virtual void OnMouseExitBoard()
    {
        tab.Markers.ClearMarkers();
        tab.ElementConflicts.Clear();
    }

    /// <summary>Another instrument is taken; a button that is still held is none of this one's business any more.</summary>
    public abstract void PutDown();

    public virtual void OnSelectedToolbarItemChanged()
    {
    }

    /// <summary>Comes in every frame while the key is held.</summary>
    public virtual void OnControlOrFunctionKeyDown(Key key)
    {
    }

    public virtual void OnMouseScroll(int step) => boardController.ScrollElementOnBoard(step, tab.Toolbar.SelectedLayer, [CurrentMousePosition]);

    protected virtual void ShowElementConflicts(IntVector2 cell) =>
        tab.ElementConflicts.AddElement(configuration.ElementsCompatibility.FindConflicts(tab.Board, cell, tab.Toolbar.SelectedToolbarElement));

    protected void DrawEditMarker(IntVector2 cell, BoardElement element)
    {
        if (tab.Board.HasRoom(cell, element.Element.Size))
            tab.Markers.AddMarker(cell, element);
    }

    protected void Remove(IReadOnlyList<IntVector2> cells, bool combineWithPrevious = false) =>
        boardController.RemoveElementFromBoard(tab.Board, tab.Toolbar.SelectedLayer, combineWithPrevious, cells);

    protected void Place(IReadOnlyList<IntVector2> cells, bool combineWithPrevious = false) =>
        boardController.AddElementToBoard(tab.Board, tab.Toolbar.SelectedToolbarElement, combineWithPrevious, cells);
}
