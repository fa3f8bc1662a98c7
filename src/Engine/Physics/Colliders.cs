namespace Engine;

/// <summary>A flat shape in the world that points and touches can hit. It follows its object's place, turn and scale.</summary>
public abstract class Collider : Component
{
    /// <summary>Moves the shape against its object.</summary>
    [Authored]
    public Vector2 Offset { get; set; }

    /// <summary>The upright box around it in the world.</summary>
    public Bounds Bounds
    {
        get
        {
            var box = Box;
            return new Bounds(new Vector3(box.Min + Offset, 0), new Vector3(box.Max + Offset, 0)).Transform(Owner.ToWorld);
        }
    }

    /// <summary>Around the shape, without the offset.</summary>
    protected abstract Rect Box { get; }

    /// <param name="point">In the world; its depth doesn't matter.</param>
    public bool Contains(Vector2 point) => Raycaster.ToLocal(Owner, point, null) is { } local && Covers(local - Offset);

    /// <summary>Where a straight way in the world comes to the shape: 0 at its start, 1 at its end, null when it doesn't.</summary>
    public float? Meet(Vector2 from, Vector2 to)
    {
        if (Raycaster.ToLocal(Owner, from, null) is not { } start || Raycaster.ToLocal(Owner, to, null) is not { } end)
            return null;
        return Covers(start - Offset) ? 0 : Cross(start - Offset, end - Offset);
    }

    /// <summary>A point in the shape's own space.</summary>
    protected abstract bool Covers(Vector2 point);

    /// <summary>The same as <see cref="Meet"/>, in the shape's own space and from outside.</summary>
    protected abstract float? Cross(Vector2 from, Vector2 to);

    /// <summary>The first crossing with a closed line.</summary>
    private protected static float? Cross(ReadOnlySpan<Vector2> outline, Vector2 from, Vector2 to)
    {
        float? nearest = null;
        var way = to - from;
        for (int i = 0, last = outline.Length - 1; i < outline.Length; last = i++)
        {
            var (side, start) = (outline[i] - outline[last], outline[last] - from);
            float turn = way.X * side.Y - way.Y * side.X;
            if (turn == 0)
                continue;
            float onWay = (start.X * side.Y - start.Y * side.X) / turn, onSide = (start.X * way.Y - start.Y * way.X) / turn;
            if (onWay is >= 0 and <= 1 && onSide is >= 0 and <= 1 && !(onWay >= nearest))
                nearest = onWay;
        }
        return nearest;
    }

    private protected override void Join() => Game.Current.Colliders.Add(this);

    private protected override void Leave() => Game.Current.Colliders.Remove(this);
}

/// <summary>A rectangle around its object.</summary>
public sealed class BoxCollider : Collider
{
    [Authored]
    public Vector2 Size { get; set; } = Vector2.One;

    protected override Rect Box => Rect.Around(Vector2.Zero, Size);

    protected override bool Covers(Vector2 point) => Box.Contains(point);

    protected override float? Cross(Vector2 from, Vector2 to)
    {
        var (min, max) = (Box.Min, Box.Max);
        return Cross([min, new Vector2(max.X, min.Y), max, new Vector2(min.X, max.Y)], from, to);
    }
}

/// <summary>Closed outlines of any form; where they cross, every second part is a hole.</summary>
public sealed class PolygonCollider : Collider
{
    private Rect _box;

    /// <summary>The only outline, for colliders that have one.</summary>
    [Authored]
    public List<Vector2> Points
    {
        get => Outlines.Count > 0 ? [.. Outlines[0]] : [];
        set => Outlines = [[.. value]];
    }

    public IReadOnlyList<Vector2[]> Outlines
    {
        get;
        set
        {
            field = value;
            var bounds = Bounds.None;
            foreach (var outline in value)
            {
                foreach (var point in outline)
                    bounds = bounds.Join(new Vector3(point, 0));
            }
            _box = bounds.Rect;
        }
    } = [];

    protected override Rect Box => _box;

    protected override bool Covers(Vector2 point)
    {
        if (!_box.Contains(point))
            return false;
        bool inside = false;
        foreach (var outline in Outlines)
        {
            for (int i = 0, last = outline.Length - 1; i < outline.Length; last = i++)
            {
                var (a, b) = (outline[i], outline[last]);
                if (a.Y > point.Y != b.Y > point.Y && point.X < a.X + (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y))
                    inside = !inside;
            }
        }
        return inside;
    }

    protected override float? Cross(Vector2 from, Vector2 to)
    {
        float? nearest = null;
        foreach (var outline in Outlines)
        {
            if (Cross(outline, from, to) is { } crossing && !(crossing >= nearest))
                nearest = crossing;
        }
        return nearest;
    }
}
