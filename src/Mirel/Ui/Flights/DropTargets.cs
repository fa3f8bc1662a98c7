namespace UI.Drop;

/// <summary>Where things of one kind fly to.</summary>
public interface IDropTarget
{
    /// <summary>In the world of the interface; null while it does not show.</summary>
    Vector2? GetDropPosition();
}

/// <summary>Follows what flies to it.</summary>
public interface IDropAcceptor
{
    void DropStarted(string item, int amount);

    /// <param name="amount">All that the player has of it now.</param>
    void DropFinished(string item, int amount);
}

/// <summary>A counter that shows, but can't be pressed, while something is on its way to it over an open window.</summary>
public interface IPassiveCounter : IDropTarget
{
    void ShowPassiveButton();

    /// <summary>All has arrived: it is as it would be without.</summary>
    void ShowButtonActiveIfNeed();
}
