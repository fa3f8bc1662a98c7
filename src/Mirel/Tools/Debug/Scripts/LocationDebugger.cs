using Mirel.Location;
using Mirel.Location.Dev;

namespace Mirel.Debuggers;

/// <summary>
/// Draws over a place which cells its objects take and how high they reach, which decides who covers whom, where nobody can walk,
/// and the line from the avatar to the mouse. With the mouse on the cell of an object, only this one shows and what it covers.
/// </summary>
public sealed class LocationDebugger : Component
{
    private static LocationDebugger? _shown;

    private readonly List<LocationObject> _selected = [];
    private LineOfSight _line = null!;

    public static bool ShowZSortingGizmos { get; set => Set(ref field, value); }

    public static bool ShowGrid { get; set => Set(ref field, value); }

    public static bool ShowVisionLine { get; set => Set(ref field, value); }

    /// <summary>Logs the line that shows.</summary>
    public static void DumpVisionLine() => _shown.Alive()?._line.Dump();

    protected override void OnCreated() => _line = new SceneObject("Line of sight", Owner) { Active = false }.Add<LineOfSight>();

    protected override void OnFrame()
    {
        _line.Owner.Active = ShowVisionLine;
        if (DevEditorsGameHelper.CellUnderMouse is not { } cell)
            return;
        if (ShowZSortingGizmos)
        {
            _selected.Clear();
            if (ObjectsZSorter.Instance.FindOn(cell) is { } obj)
                _selected.Add(obj);
            ObjectsZSorter.Instance.DebugDrawShadows(_selected);
        }
        if (ShowGrid)
            LocationGrid.Draw();
    }

    private static void Set(ref bool choice, bool value)
    {
        if (choice == value)
            return;
        choice = value;
        DebugLines.Visible = ShowZSortingGizmos || ShowGrid || ShowVisionLine;
        if (!_shown.IsAlive())
            _shown = Game.Current.Scenes.Keep<LocationDebugger>(nameof(LocationDebugger));
    }
}
