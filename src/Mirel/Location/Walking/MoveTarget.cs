using Kernova.Utils.Math;
using Mirel.Location.Path;

namespace Mirel.Location;

/// <summary>An order to walk somewhere.</summary>
public sealed class MoveTarget
{
    public required Vector2IntSys targetPoint { get; init; }

    /// <summary>1 for the usual one; null leaves it to the state of the object.</summary>
    public float? speed { get; init; }

    public bool isCameraFocusedOnObject { get; init; }

    /// <summary>Waits when the avatar stands in the way.</summary>
    public bool IsAsyncMove { get; init; }

    /// <summary>Without walking.</summary>
    public bool isInstantly { get; init; }

    /// <summary>Round obstacles; otherwise straight through whatever is there.</summary>
    public bool isAutopath { get; init; }

    /// <summary>What the player does may end it.</summary>
    public bool isInterruptible { get; init; } = true;

    /// <summary>Mirrors the object on arrival.</summary>
    public bool turnFlip { get; init; }

    /// <summary>The cell to look at on arrival.</summary>
    public Vector2IntSys? flipTo { get; init; }

    public Action? OnComplete { get; init; }

    /// <summary>The object has vanished on the way: nobody needs to wait for it.</summary>
    public Action? OnLost { get; init; }

    public List<Vector2IntSys> GetRealPathFromPoint(Vector2IntSys startPoint) => LocationPathFinder.GetPath(startPoint, targetPoint);

    /// <summary>Along x, then along y, beginning with the cell it starts from.</summary>
    public List<Vector2IntSys> GetSimplePathFromPoint(Vector2IntSys startPoint)
    {
        var (x, y) = (startPoint.X, startPoint.Y);
        List<Vector2IntSys> path = [new(x, y)];
        while (x != targetPoint.X)
            path.Add(new Vector2IntSys(x += Math.Sign(targetPoint.X - x), y));
        while (y != targetPoint.Y)
            path.Add(new Vector2IntSys(x, y += Math.Sign(targetPoint.Y - y)));
        return path;
    }
}

/// <param name="IgnoreBlocked">Nothing stands in the way.</param>
public sealed record MovePath(List<Vector2IntSys> Points, bool IsInterruptible, bool IgnoreBlocked);
