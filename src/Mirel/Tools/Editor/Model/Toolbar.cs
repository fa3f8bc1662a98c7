/*
 * Keeps one BoardElement for each element type, so a choice made for one type survives switching
 * to another. AddTool has to register an item's type before it can be selected or changed; an
 * unknown type makes the lookup throw. The instrument and the layer are chosen independently of
 * the element.
 */
namespace LevelEditor;

/// <summary>What the designer has chosen, and for each element the variant, direction and number used last.</summary>
public sealed class Toolbar
{
    private readonly Dictionary<ElementType, BoardElement> _toolbarItems = [];

    public event Action<Tool>? OnToolAdded;

    public event Action<ToolbarItem>? OnToolbarItemSelected;

    public event Action<BoardElement>? OnToolbarItemChanged;

    public event Action<ToolbarInstrument>? OnSelectedInstrumentChanged;

    /// <summary>What removing, turning and filling are for.</summary>
    public Layer SelectedLayer { get; set; }

    public BoardElement SelectedToolbarElement { get; private set; }

    public ToolbarInstrument? SelectedToolbarInstrument
    {
        get;
        set
        {
            field = value;
            OnSelectedInstrumentChanged?.Invoke(value!);
        }
    }

    /// <summary>An item without variants is left out.</summary>
    public void AddTool(Tool tool)
    {
        if (tool is ToolbarItem item)
        {
            if (item.Elements.Count == 0)
                return;
            // Throws when the type is already there, before anyone hears of the tool.
            _toolbarItems.Add(item.Type, new BoardElement(item));
        }
        OnToolAdded?.Invoke(tool);
    }

    public void SelectToolbarElement(ElementType type)
    {
        SelectedToolbarElement = _toolbarItems[type];
        OnToolbarItemSelected?.Invoke(SelectedToolbarElement.ToolbarItem);
    }

    public void ChangeToolbarItemIndex(ToolbarItem item, int delta)
    {
        var element = _toolbarItems[item.Type];
        int index = element.Index + delta;
        // It stops at the ends and does not wrap: of three variants, index 2 with delta 1 gives 3,
        // so nothing changes and no event comes.
        if (index < 0 || index >= item.Elements.Count)
            return;
        element.Index = index;
        Change(item, element);
    }

    public void ChangeToolbarItemNumber(ToolbarItem item, int delta)
    {
        var element = _toolbarItems[item.Type];
        element.Number += delta;
        Change(item, element);
    }

    private void Change(ToolbarItem item, BoardElement element)
    {
        // Stored first, so that a handler that selects the type again gets the new values.
        _toolbarItems[item.Type] = element;
        OnToolbarItemChanged?.Invoke(element);
    }
}
