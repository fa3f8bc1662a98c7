using Mirel.Location.Dev;

namespace Mirel.Debuggers;

/// <summary>
/// Draws over a place which cells its objects take and how high they reach, which decides who covers whom, where nobody can walk,
/// and the line from the avatar to the mouse. With the mouse on the cell of an object, only this one shows and what it covers.
/// </summary>
public sealed class LocationDebugger : Component
{
    private static LocationDebugger? _shown;

    private static readonly List<LocationObject> _selected = [];

    private static Dictionary<LocationObject, OverlapType> _objectsZShadowOpacity = [];

    private static long _lastCheckedFrame = -1;

    private LineOfSight _line = null!;

    public static bool ShowZSortingGizmos { get; set => Set(ref field, value); }

    /// <summary>Also what is covered.</summary>
    public static bool ShowZSortingClosedGizmos { get; set; } = true;

    public static bool ShowGrid
    {
        get;
        set
        {
            Set(ref field, value);
            LocationBlockCells.IsVisible = value;
        }
    }

    public static bool ShowVisionLine { get; set => Set(ref field, value); }

    /// <summary>Logs the line that shows.</summary>
    public static void DumpVisionLine() => _shown.Alive()?._line.Dump();

    /// <summary>What an object has to do with the one under the mouse, or that it is in view where there is none.</summary>
    public static OverlapType GetZOverlapFor(LocationObject obj)
    {
        if (!ShowZSortingGizmos)
            return OverlapType.none;
        if (_lastCheckedFrame != Time.Frame)
            (_lastCheckedFrame, _objectsZShadowOpacity) = (Time.Frame, ObjectsZSorter.Instance.CollectDebugShadowsOpacity(_selected));
        return _objectsZShadowOpacity.GetValueOrDefault(obj) switch
        {
            OverlapType.focus => OverlapType.focus,
            OverlapType.closed when ShowZSortingClosedGizmos => OverlapType.closed,
            _ => OverlapType.none,
        };
    }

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
            foreach (var shown in LocationController.Current?.Objects ?? [])
                ObjectsZSorter.Instance.DebugDrawShadowsFor(shown, GetZOverlapFor(shown));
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
