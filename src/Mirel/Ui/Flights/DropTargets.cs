using System.Numerics;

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
