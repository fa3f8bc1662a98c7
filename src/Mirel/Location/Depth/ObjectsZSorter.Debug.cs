using Kernova.Isometry;
using Kernova.Utils.Math;

namespace Mirel.Location;

/// <summary>What developers see of the order.</summary>
public enum OverlapType
{
    none = 0,
    closing = 1,
    focus = 2,
    closed = 3,
}

public sealed partial class ObjectsZSorter
{
    /// <summary>What the objects hide, directly or over others.</summary>
    /// <param name="objects">None for all that are in view.</param>
    public Dictionary<LocationObject, OverlapType> CollectDebugShadowsOpacity(List<LocationObject> objects)
    {
        if (objects.Count == 0)
            return _ranks.Seen.ToDictionary(static shadow => shadow.Obj, static _ => OverlapType.focus);
        var found = new Dictionary<LocationObject, OverlapType>();
        var waiting = new Stack<ShadowOfObject>(objects.Select(FindShadow).OfType<ShadowOfObject>());
        while (waiting.TryPop(out var shadow))
        {
            if (!found.TryAdd(shadow.Obj, OverlapType.closed))
                continue;
            foreach (var far in shadow.ClosedObjects)
                waiting.Push(far);
        }
        foreach (var obj in objects)
            found[obj] = OverlapType.focus;
        return found;
    }

    /// <summary>Null for a free cell.</summary>
    public LocationObject? FindOn(Vector2IntSys cell) => _all.Find(shadow => shadow.Ground.Contains(new Vector2(cell.X + 0.5f, cell.Y + 0.5f)))?.Obj;

    /// <summary>The cells of these objects and of what they hide, and how high they reach.</summary>
    /// <inheritdoc cref="CollectDebugShadowsOpacity"/>
    public void DebugDrawShadows(List<LocationObject> objects)
    {
        foreach (var (obj, overlap) in CollectDebugShadowsOpacity(objects))
            DebugDrawShadowsFor(obj, overlap);
    }

    public void DebugDrawShadowsFor(LocationObject obj, OverlapType overlap)
    {
        if (overlap == OverlapType.none || FindShadow(obj) is not { } shadow)
            return;
        var color = overlap switch
        {
            OverlapType.focus => Color.White,
            OverlapType.closed => Color.Parse("cyan"),
            _ => Color.Parse("magenta"),
        };
        var ground = shadow.Ground;
        var near = Corner(ground.X, ground.Y);
        var left = Corner(ground.Right, ground.Y);
        var right = Corner(ground.X, ground.Top);
        var far = Corner(ground.Right, ground.Top);
        Draw(near, left, Color.Green);
        Draw(near, right, Color.Red);
        Draw(left, far, color);
        Draw(right, far, color);
        Draw(left, left with { Y = shadow.Reach.Top }, color);
        Draw(right, right with { Y = shadow.Reach.Top }, color);

        // A cell's place is its far corner.
        static Vector2 Corner(float x, float y) => Iso.FromLocationToWorld(new Vector2(x - 1, y - 1));
        static void Draw(Vector2 from, Vector2 to, Color color) => DebugLines.Draw(new(from, 0), new(to, 0), color);
    }
}
