using Mirel.Location;

namespace Mirel.Debuggers;

/// <summary>Draws over a place which cells its objects take and how high they reach: that decides who covers whom.</summary>
public sealed class LocationDebugger : Component
{
    private static LocationDebugger? _shown;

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
        if (Mirel.App.ObjectScene.IsLocationActive())
            ObjectsZSorter.Instance.DebugDrawShadows();
    }
}
