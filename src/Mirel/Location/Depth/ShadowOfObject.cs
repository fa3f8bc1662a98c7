using System.Numerics;
using Engine;
using Kernova.Isometry;

namespace Mirel.Location;

/// <summary>
/// What an object covers on the screen: the near half of its footprint, raised to the object's height. Where the picture
/// reaches below the footprint, two more corners follow.
/// </summary>
public sealed class ShadowOfObject
{
    public const int MAIN_POLY_SIZE = 5;

    private readonly Vector2[] _poly = new Vector2[MAIN_POLY_SIZE + 2];

    public ShadowOfObject(LocationObject obj)
    {
        Obj = obj;
        (ZDepth, ZShift) = (obj.Drawable.ZDepth, obj.Drawable.ZShift);
        UpdatePoly();
    }

    public LocationObject Obj { get; }

    /// <summary>0 for the nearest, growing towards the back.</summary>
    public int ZIndex { get; internal set; }

    public float ZDepth { get; }

    public float ZShift { get; }

    /// <summary>The shadows that this one covers, and those that cover it.</summary>
    public List<ShadowOfObject> ClosedObjects { get; } = [];

    internal List<ShadowOfObject> ClosedBy { get; } = [];

    public bool HasLowPart { get; private set; }

    /// <summary>Left, bottom, right, right top, left top, left low, right low.</summary>
    public ReadOnlySpan<Vector2> Poly => _poly.AsSpan(0, HasLowPart ? _poly.Length : MAIN_POLY_SIZE);

    /// <summary>Around the first five corners.</summary>
    public Rect Box => Rect.FromCorners(new(_poly[0].X, _poly[1].Y), new(_poly[2].X, _poly[3].Y));

    /// <summary>Around all that the object shows.</summary>
    internal Rect Picture { get; private set; }

    /// <summary>Around the shadow and the picture: beyond it there is nothing to hide.</summary>
    internal Rect Reach { get; private set; }

    /// <summary>The footprint in cells; between cells while the object walks.</summary>
    internal Rect Ground { get; private set; }

    /// <summary>Position among all shadows.</summary>
    internal int Place { get; set; }

    /// <summary>It must be compared with the others anew.</summary>
    internal bool HasMoved { get; set; }

    /// <summary>How many of the shadows that cover it have no rank yet; below 0 while it isn't being ranked.</summary>
    internal int Waiting { get; set; } = -1;

    /// <returns>Whether anything is different now.</returns>
    public bool UpdatePoly()
    {
        Span<Vector2> corners = stackalloc Vector2[MAIN_POLY_SIZE + 2];
        bool hasLowPart = ShadowPolygon.Fill(corners, Obj);
        Picture = Obj.GetRenderersBounds();
        if (hasLowPart == HasLowPart && corners.SequenceEqual(_poly))
            return false;
        corners.CopyTo(_poly);
        HasLowPart = hasLowPart;
        Reach = Picture == default ? Box : Rect.FromCorners(Vector2.Min(Box.Min, Picture.Min), Vector2.Max(Box.Max, Picture.Max));
        var place = Obj.Drawable.Owner.LocalPosition;
        var cell = Iso.FromWorldToLocationFloat(new Vector2(place.X, place.Y));
        Ground = new Rect(cell.X, cell.Y, Obj.Size.X, Obj.Size.Y);
        return true;
    }

    /// <summary>Whether it stands before another object, seen from the player.</summary>
    internal bool IsNearerThan(ShadowOfObject other)
    {
        const float Touching = 0.02f;
        var (a, b) = (Ground, other.Ground);
        bool isBefore = a.Right <= b.X + Touching || a.Top <= b.Y + Touching;
        bool isBehind = b.Right <= a.X + Touching || b.Top <= a.Y + Touching;
        return isBefore != isBehind ? isBefore : a.Center.X + a.Center.Y < b.Center.X + b.Center.Y;
    }

    public override string ToString() => $"({Obj.Position.X}, {Obj.Position.Y}) {Obj.ShortName}   #{ZIndex}";
}
