using Mirel.Location;
using Mirel.Location.Dev;

namespace Mirel.Debuggers;

/// <summary>
/// Draws over a place which cells its objects take and how high they reach, which decides who covers whom, and where nobody can
/// walk. With the mouse on the cell of one of them, only this one shows and what it covers.
/// </summary>
public sealed class LocationDebugger : Component
{
    private static LocationDebugger? _shown;

    private readonly List<LocationObject> _selected = [];

    public static bool ShowZSortingGizmos { get; set => Set(ref field, value); }

    public static bool ShowGrid { get; set => Set(ref field, value); }

    protected override void OnFrame()
    {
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
        DebugLines.Visible = ShowZSortingGizmos || ShowGrid;
        if (_shown.IsAlive())
            return;
        var owner = new SceneObject(nameof(LocationDebugger));
        Game.Current.Scenes.Keep(owner);
        _shown = owner.Add<LocationDebugger>();
    }
}
