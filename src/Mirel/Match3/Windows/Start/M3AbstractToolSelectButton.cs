namespace Match3.Windows;

/// <summary>A booster or a tool that the player can choose.</summary>
public abstract class M3AbstractToolSelectButton : Component
{
    public enum State
    {
        None = 0,
        Locked = 1,
        Unlocking = 2,
        Available = 3,
        UnAvailable = 4,
        Selected = 5,
        Purchasing = 6,
    }

    [Authored]
    public BOOSTER_TYPE Type { get; set; }

    public State CurrentState { get; protected set; }

    public abstract State UpdateState(bool selected);
}
