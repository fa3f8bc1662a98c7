using System.Numerics;
using Engine;
using Kernova.Utils;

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

    public void DebugDrawShadows()
    {
        foreach (var shadow in _all)
            DebugDrawShadowsFor(shadow.Obj, OverlapType.focus);
    }

    public void DebugDrawShadowsFor(LocationObject obj, OverlapType overlap)
    {
        if (overlap == OverlapType.none || FindShadow(obj) is not { } shadow)
            return;
        var poly = shadow.Poly;
        var side = overlap switch
        {
            OverlapType.focus => Color.White,
            OverlapType.closed => Color.Parse("cyan"),
            _ => Color.Parse("magenta"),
        };
        float alpha = overlap == OverlapType.focus ? 1 : 0.8f;
        Draw(poly[0], poly[1], Color.Green);
        Draw(poly[1], poly[2], Color.Red);
        Draw(poly[2], poly[3], Color.White);
        Draw(poly[3], poly[4], side);
        Draw(poly[4], poly[0], Color.White);
        if (!shadow.HasLowPart)
            return;
        Draw(poly[0], poly[5], Color.Blue);
        Draw(poly[2], poly[6], Color.Blue);
        Draw(poly[5], poly[6], Color.Blue);

        void Draw(Vector2 from, Vector2 to, Color color) => DebugLines.Draw(new(from, 0), new(to, 0), color with { A = alpha });
    }
}
