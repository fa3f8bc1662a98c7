/*
 * Builds the toolbar's buttons from two templates, one for instruments and one for the other
 * tools, and keeps them by tool so that later calls can find them. CreateTool must have run for a
 * tool before its item or selection is changed. Clicks, wheel turns and group toggles only go out
 * as events; the frame, number and variant change when a caller answers with the matching Change
 * method. Items and instruments are selected independently, so one of each can be framed at once.
 */
namespace LevelEditor;

/// <summary>A button for each tool, in groups; beside it which groups show on the board and which layer is meant.</summary>
public sealed class ToolbarView : Component
{
    [Authored] private ToolbarToolView _instrument;
    [Authored] private ToolbarToolView _tool;
    [Authored] private LayerSettingsView _layerSettings;
    [Authored] private SceneObject _instruments;
    [Authored] private SceneObject _middleItems;
    [Authored] private SceneObject _frontItems;
    [Authored] private SceneObject _boardItems;
    [Authored] private SceneObject _otherTools;
    [Authored] private Toggle _middleToggle;
    [Authored] private Toggle _frontToggle;
    [Authored] private Toggle _boardToggle;
    [Authored] private Toggle _otherToggle;

    private readonly Dictionary<Tool, ToolbarToolView> _tools = [];

    public event Action<Tool>? OnToolChanged;

    public event Action<Layer>? OnLayerChanged;

    public event Action<ToolbarGroup, bool>? OnGroupVisibilityChanged;

    public event Action<ToolbarItem, float>? OnToolbarItemScrolled;

    public void CreateTool(Tool tool)
    {
        var panel = GetTransformByGroup(tool.Group);
        var view = (tool is ToolbarInstrument ? _instrument : _tool).Copy(panel);
        (panel.Active, view.Owner.Active) = (true, true);
        // The heading goes with its tools.
        panel.Parent!.Active = true;
        view.KeyText = NameOf(tool.KeyCode);
        view.OnClick = () => OnToolChanged?.Invoke(tool);
        // Must come before ChangeToolbarItem below, which looks the button up here. Adding the
        // same tool twice throws.
        _tools.Add(tool, view);
        if (tool is ToolbarItem item)
        {
            view.Owner.Name = $"{item.Type}";
            // Makes the dots before ChangeToolbarItem colours the first choice among them.
            view.Init(item.Elements.Count, item.HasNumber);
            view.OnScrollEvent += delta => OnToolbarItemScrolled?.Invoke(item, delta);
            ChangeToolbarItem(new BoardElement(item));
        }
        else
        {
            // What is no ToolbarItem has to be a ToolbarInstrument, or the cast throws.
            // Instruments have neither variants nor number, so they get just an icon.
            view.Owner.Name = $"{((ToolbarInstrument)tool).Type}";
            view.Icon = tool.Icon;
        }
    }

    public void ChangeToolbarItem(BoardElement boardElement)
    {
        var (item, view) = (boardElement.ToolbarItem, _tools[boardElement.ToolbarItem]);
        view.Show(boardElement.Element);
        // The same limit as in the button's Init: with a single element there are no dots to
        // colour.
        if (item.Elements.Count > 1)
            view.CurrentItemStateIndex = boardElement.Index;
        if (item.HasNumber)
            view.Number = boardElement.Number;
    }

    public void ChangeItemSelection(Tool tool)
    {
        // All four item panels are cleared, since the former choice may be in another group than
        // the new one. The instruments keep theirs.
        UnselectAllToolsInGroup(_middleItems, _frontItems, _boardItems, _otherTools);
        _tools[tool].Selected = true;
    }

    public void ChangeInstrumentSelection(Tool tool)
    {
        UnselectAllToolsInGroup(_instruments);
        _tools[tool].Selected = true;
    }

    public void NotifyLayerVisibilityChanged(ToolbarGroup group, bool value) => OnGroupVisibilityChanged?.Invoke(group, value);

    /// <summary>
    /// Groups not named here, Other among them, share the last panel.
    /// </summary>
    public SceneObject GetTransformByGroup(ToolbarGroup group) => group switch
    {
        ToolbarGroup.Instruments => _instruments,
        ToolbarGroup.MiddleItems => _middleItems,
        ToolbarGroup.FrontItems => _frontItems,
        ToolbarGroup.Board => _boardItems,
        _ => _otherTools,
    };

    public static void UnselectAllToolsInGroup(params ReadOnlySpan<SceneObject> panels)
    {
        foreach (var panel in panels)
        {
            // Buttons in hidden panels are included, otherwise one could still be framed when its
            // panel is shown again.
            foreach (var view in panel.GetAllInChildren<ToolbarToolView>(inactive: true))
                view.Selected = false;
        }
    }

    protected override void OnStart()
    {
        _layerSettings.OnLayerChanged += OnLayerChanged;
        _middleToggle.Changed.Add(value => NotifyLayerVisibilityChanged(ToolbarGroup.MiddleItems, value));
        _frontToggle.Changed.Add(value => NotifyLayerVisibilityChanged(ToolbarGroup.FrontItems, value));
        _boardToggle.Changed.Add(value => NotifyLayerVisibilityChanged(ToolbarGroup.Board, value));
        _otherToggle.Changed.Add(value => NotifyLayerVisibilityChanged(ToolbarGroup.Other, value));
    }

    /// <summary>
    /// Digit keys lose their prefix, so Digit4 reads "4"; other keys keep their name, and a tool
    /// without a key shows nothing.
    /// </summary>
    private static string NameOf(Key key) => key == default ? "" : $"{key}".Replace("Digit", "", StringComparison.Ordinal);
}
