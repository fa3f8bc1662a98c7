namespace Engine;

/// <summary>The time on which something moves.</summary>
public enum Clock
{
    /// <summary>Real time among the interface, game time everywhere else.</summary>
    Auto,

    /// <summary>Stands still while the game is paused.</summary>
    Game,
    Real,
}

/// <summary>A component below which things move on real time unless they say otherwise. Canvases are.</summary>
public interface IRealTimeArea;

/// <summary>Tells a component how long a frame lasts for it; looks at the tree only after it has changed.</summary>
public struct FrameClock
{
    private int _treeVersion;
    private bool _isReal;

    public float Delta(Component component, Clock clock)
    {
        if (clock == Clock.Auto && _treeVersion != Game.Current.TreeVersion)
        {
            _treeVersion = Game.Current.TreeVersion;
            _isReal = component.Owner.GetInParents<IRealTimeArea>() is not null;
        }
        return clock == Clock.Real || (clock == Clock.Auto && _isReal) ? Time.RealDelta : Time.Delta;
    }
}
