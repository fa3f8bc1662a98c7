namespace Engine;

public enum TouchPhase
{
    Began,
    Moved,
    Ended,
    Cancelled,
}

/// <summary>One finger on the screen, or the mouse with a button down. The same object lives from its beginning to its end.</summary>
public sealed class Touch
{
    /// <summary>The touch that the mouse makes; its other buttons count down from here.</summary>
    public const int MouseId = -1;

    internal Touch(int id, Vector2 position) => (Id, Position, PreviousPosition, Start) = (id, position, position, position);

    public int Id { get; }

    /// <summary>In pixels from the lower left.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>Where it was before its last step.</summary>
    public Vector2 PreviousPosition { get; internal set; }

    public Vector2 Start { get; }

    /// <summary>Of the last step.</summary>
    public TouchPhase Phase { get; internal set; } = TouchPhase.Began;

    /// <summary>The left button or a finger; editors listen to the others.</summary>
    public bool IsMain => Id >= MouseId;
}

/// <summary>One thing that a touch did, with the values of that moment.</summary>
public readonly record struct TouchStep(Touch Touch, TouchPhase Phase, Vector2 Position, Vector2 PreviousPosition);
