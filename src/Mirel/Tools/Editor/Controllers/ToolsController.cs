/*
 * Turns choices in the toolbar, key presses and wheel turns into one current instrument and one
 * selected element. Init hands over the four instruments and has to run before the rest, since the
 * other methods use those fields without a check. A choice enters through SelectTool or ChangeTool
 * and ends in SelectInstrument, SelectToolbarItem or both. Choosing an element can itself change
 * the instrument, and the instrument in hand is then told of the new element.
 */
namespace LevelEditor;

/// <summary>Keeps the choice of instrument, element and layer.</summary>
public sealed class ToolsController(EditorTab tab, CursorController cursor, EditorConfiguration configuration)
{
    private SelectionTool _selection = null!;
    private PaintbrushTool _paintbrush = null!;
    private FillTool _fill = null!;
    private EraseTool _erase = null!;

    /// <summary>Gets what happens on the board.</summary>
    public InstrumentBase CurrentInstrument { get; private set; } = null!;

    public void Init(SelectionTool selectionTool, PaintbrushTool paintbrushTool, FillTool fillTool, EraseTool eraseTool)
    {
        (_selection, _paintbrush, _fill, _erase) = (selectionTool, paintbrushTool, fillTool, eraseTool);
        CreateTools();
        // An instrument must be in hand before the element is chosen, because SelectToolbarItem
        // calls CurrentInstrument without a null check.
        SelectInstrument(configuration.GetInstrument(Instrument.Paintbrush)!);
        SelectToolbarItem(ElementType.GEM);
    }

    public void CreateTools()
    {
        foreach (var tool in configuration.GetTools())
            tab.Toolbar.AddTool(tool);
    }

    public void SelectTool(Tool? tool)
    {
        switch (tool)
        {
            case ToolbarInstrument instrument:
                SelectInstrument(instrument);
                break;
            case ToolbarItem item:
                // For a wall the brush comes first, which also clears the selection. With the
                // selection tool still in hand, the new element would be placed in all selected
                // cells.
                if (item.Type == ElementType.WALL)
                    SelectInstrument(configuration.GetInstrument(Instrument.Paintbrush)!);
                SelectToolbarItem(item.Type);
                break;
        }
    }

    public void SelectInstrument(ToolbarInstrument instrument)
    {
        if (instrument.Type != Instrument.Selection)
            _selection.ClearSelection();
        tab.Toolbar.SelectedToolbarInstrument = instrument;
        // The former instrument drops its held button before it is replaced. At the first call
        // from Init there is none yet, hence the null check.
        CurrentInstrument?.PutDown();
        CurrentInstrument = instrument.Type switch
        {
            Instrument.Erase => _erase,
            Instrument.Fill => _fill,
            Instrument.Paintbrush => _paintbrush,
            _ => _selection,
        };
        cursor.UpdateCursorData();
        tab.Markers.ClearMarkers();
    }

    public void SelectToolbarItem(ElementType type)
    {
        // The eraser places nothing, so choosing an element swaps it for the brush; fill and
        // selection stay in hand.
        if (CurrentInstrument == _erase)
            SelectInstrument(configuration.GetInstrument(Instrument.Paintbrush)!);
        tab.Toolbar.SelectToolbarElement(type);
        CurrentInstrument.OnSelectedToolbarItemChanged();
    }

    /// <summary>The wheel over a button steps through the variants of its element, or through its numbers.</summary>
    public void ScrollToolbarItem(ToolbarItem? item, float delta)
    {
        if (item is null)
            return;
        // A delta of zero counts as a step up. Numbers follow the wheel and variants go against
        // it: a delta of 1 gives number +1, but index -1.
        int step = delta < 0 ? -1 : 1;
        if (item.HasNumber && (KeyboardCommands.IsControlHeld || item.Elements.Count <= 1))
            tab.Toolbar.ChangeToolbarItemNumber(item, step);
        else if (item.Elements.Count > 1)
            tab.Toolbar.ChangeToolbarItemIndex(item, -step);
    }

    public void ChangeTool(Key key)
    {
        foreach (var tool in configuration.GetTools().Where(tool => tool.KeyCode == key))
            SelectTool(tool);
        tab.Markers.ClearMarkers();
    }

    public void ChangeLayer(Layer layer) => tab.Toolbar.SelectedLayer = layer;
}
