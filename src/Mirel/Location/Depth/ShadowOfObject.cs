using Kernova.Isometry;

namespace Mirel.Location;

/// <summary>The room that an object takes: the cells it stands on, and what it hides on the screen.</summary>
public sealed class ShadowOfObject
{
    /// <summary>Objects that share no more than this part of a cell stand beside each other.</summary>
    private const float Touching = 0.02f;

    public ShadowOfObject(LocationObject obj)
    {
        Obj = obj;
        (ZDepth, ZShift) = (obj.Drawable.ZDepth, obj.Drawable.ZShift);
        Update();
    }

    public LocationObject Obj { get; }

    /// <summary>0 for the nearest, growing towards the back.</summary>
    public int ZIndex { get; internal set; }

    public float ZDepth { get; }

    public float ZShift { get; }

    /// <summary>The shadows that this one covers, and those that cover it.</summary>
    public List<ShadowOfObject> ClosedObjects { get; } = [];

    public List<ShadowOfObject> ClosedBy { get; } = [];

    /// <summary>Its cells, seen from above; between cells while it walks.</summary>
    public Rect Ground { get; private set; }

    /// <summary>Around its picture and over its cells up to its height. Beyond it there is nothing to hide.</summary>
    public Rect Reach { get; private set; }

    /// <summary>Of its cells: smaller ones are nearer.</summary>
    internal float Middle { get; private set; }

    /// <summary>Its number among all shadows; -1 once it is gone.</summary>
    internal int Place { get; set; }

    /// <summary>It must be compared with the others anew.</summary>
    internal bool HasMoved { get; set; }

    /// <summary>How many of the shadows that cover it have no rank yet; below 0 while it isn't being ranked.</summary>
    internal int Waiting { get; set; } = -1;

    /// <returns>Whether anything is different now.</returns>
    public bool Update()
    {
        var (ground, reach) = (Ground, Reach);
        var place = Obj.Drawable.Owner.LocalPosition;
        var size = Obj.Size;
        var cell = Iso.FromWorldToLocationFloat(new Vector2(place.X, place.Y));
        Ground = new Rect(cell.X, cell.Y, size.X, size.Y);
        Middle = Ground.Center.X + Ground.Center.Y;
        Reach = Rect.FromCorners(
            new Vector2(place.X - size.X * Iso.CellX / 2, place.Y - Iso.CellY),
            new Vector2(place.X + size.Y * Iso.CellX / 2, place.Y + Obj.GetShadowHeight()));
        var picture = Obj.GetRenderersBounds();
        if (picture != default)
            Reach = Rect.FromCorners(Vector2.Min(Reach.Min, picture.Min), Vector2.Max(Reach.Max, picture.Max));
        return ground != Ground || reach != Reach;
    }

    /// <summary>Which of two objects the player sees before the other.</summary>
    public bool Closes(ShadowOfObject other)
    {
        var (a, b) = (Ground, other.Ground);
        bool isBefore = a.Right <= b.X + Touching || a.Top <= b.Y + Touching;
        bool isBehind = b.Right <= a.X + Touching || b.Top <= a.Y + Touching;
        if (isBefore != isBehind)
            return isBefore;
        // The avatar steps on what lies flat.
        if (!isBefore && Obj.IsAvatar != other.Obj.IsAvatar && (Obj.IsAvatar ? other : this).Obj.GetShadowHeight() < Iso.CellY / 2)
            return Obj.IsAvatar;
        if (isBefore || a == b)
            return isBefore ? IsMiddleNearer(other) : (ZShift, -Place).CompareTo((other.ZShift, -other.Place)) < 0;
        // What stands on the cells of something larger hangs on it or lies on it. Only walls hide who walks through them.
        if (IsInside(a, b))
            return !(Obj.IsAvatar && other.Obj.Type == TypeEnum.WALL);
        if (IsInside(b, a))
            return other.Obj.IsAvatar && Obj.Type == TypeEnum.WALL;
        return IsMiddleNearer(other);
    }

    public override string ToString() => $"({Obj.Position.X}, {Obj.Position.Y}) {Obj.ShortName}   #{ZIndex}";

    private bool IsMiddleNearer(ShadowOfObject other) => Middle < other.Middle;

    private static bool IsInside(Rect inner, Rect outer) =>
        inner.X >= outer.X - Touching && inner.Y >= outer.Y - Touching && inner.Right <= outer.Right + Touching && inner.Top <= outer.Top + Touching;
}
