using System.Numerics;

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

    /// <summary>A point in the shape's own space.</summary>
    protected abstract bool Covers(Vector2 point);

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
}
