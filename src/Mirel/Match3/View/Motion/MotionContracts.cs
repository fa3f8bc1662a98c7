namespace Match3.Infrastructure.View;

/// <summary>Where a view stands, apart from what shakes it. Movers read and write views only through this.</summary>
public interface IItemPlacement : IMortal
{
    /// <summary>Within the view's parent.</summary>
    Vector3 Position { get; set; }
}

/// <summary>Lets a view wobble around its place as if it hung on a spring.</summary>
public interface IImpulseSpring
{
    void AddImpulse(Vector2 impulse, float elasticity, float fadeFactor);

    /// <summary>Stops it where it is drawn.</summary>
    void ResetImpulse();

    void EnableImpulses();

    /// <summary>It takes no more of them. It comes to rest by itself, for a mover may still be leading it.</summary>
    void DisableImpulses();
}

/// <summary>Moves falling views, faster and faster, along a path that grows while the item falls on.</summary>
public interface IFallingMover
{
    /// <param name="distance">How far the item will have fallen at the target; counts where a fall begins.</param>
    void MoveTo(IItemPlacement target, Vector3 targetPosition, float distance);

    /// <summary>From the last point on the view jumps to the next one.</summary>
    void CutPath(IItemPlacement target);

    /// <summary>The view stays where it is.</summary>
    void Reset(IItemPlacement? target);
}

/// <summary>Moves views in a given time. Moves of one view follow one another.</summary>
public interface IRegularMover
{
    void MoveTo(IItemPlacement? item, Vector3 targetPosition, float time, Curve? curve);

    void Reset(IItemPlacement? item);
}
