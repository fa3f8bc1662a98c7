using Mirel.App;
using Mirel.Location;

namespace Mirel.Debuggers;

/// <summary>
/// Draws over a place which cells its objects take and how high they reach: that decides who covers whom. With the mouse on
/// the cell of one of them, only this one shows and what it covers.
/// </summary>
public sealed class LocationDebugger : Component
{
    private static LocationDebugger? _shown;

    private readonly List<LocationObject> _selected = [];

    public static bool ShowZSortingGizmos
    {
        get => _shown.IsAlive();
        set
        {
            if (value == ShowZSortingGizmos)
                return;
            DebugLines.Visible = value;
            if (!value)
            {
                _shown!.Owner.Destroy();
                return;
            }
            var owner = new SceneObject(nameof(LocationDebugger));
            Game.Current.Scenes.Keep(owner);
            _shown = owner.Add<LocationDebugger>();
        }
    }

    protected override void OnFrame()
    {
        if (!ObjectScene.IsLocationActive() || DevEditorsGameHelper.CellUnderMouse is not { } cell)
            return;
        _selected.Clear();
        if (ObjectsZSorter.Instance.FindOn(cell) is { } obj)
            _selected.Add(obj);
        ObjectsZSorter.Instance.DebugDrawShadows(_selected);
    }
}
