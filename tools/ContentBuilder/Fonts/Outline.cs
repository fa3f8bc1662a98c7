using System.Numerics;
using SkiaSharp;

namespace ContentBuilder.Fonts;

/// <summary>A glyph's outline as straight pieces, which answers how far a point is from it.</summary>
public sealed class Outline
{
    private const int PiecesOfCurve = 5;

    private readonly List<(Vector2 From, Vector2 To)> _pieces = [];

    public Outline(SKPath path)
    {
        using var simple = path.Simplify() ?? path;
        using var walk = simple.CreateRawIterator();
        Span<SKPoint> points = stackalloc SKPoint[4];
        var (start, pen) = (Vector2.Zero, Vector2.Zero);
        while (walk.Next(points) is var verb && verb != SKPathVerb.Done)
            switch (verb)
            {
                case SKPathVerb.Move:
                    start = pen = points[0];
                    break;
                case SKPathVerb.Close:
                    Line(start);
                    break;
                case SKPathVerb.Line:
                    Line(points[1]);
                    break;
                default:
                    var (a, b, c, d) = ((Vector2)points[0], (Vector2)points[1], (Vector2)points[2], (Vector2)points[3]);
                    for (var i = 1; i <= PiecesOfCurve; i++)
                    {
                        var t = i / (float)PiecesOfCurve;
                        var (ab, bc) = (Vector2.Lerp(a, b, t), Vector2.Lerp(b, c, t));
                        Line(verb == SKPathVerb.Cubic
                            ? Vector2.Lerp(Vector2.Lerp(ab, bc, t), Vector2.Lerp(bc, Vector2.Lerp(c, d, t), t), t)
                            : Vector2.Lerp(ab, bc, t));
                    }
                    break;
            }

        void Line(Vector2 to)
        {
            if (to != pen)
                _pieces.Add((pen, to));
            pen = to;
        }
    }

    /// <returns>Positive inside, negative outside.</returns>
    public float DistanceTo(Vector2 point)
    {
        var (nearest, winding) = (float.MaxValue, 0);
        foreach (var (from, to) in _pieces)
        {
            var (along, away) = (to - from, point - from);
            var part = Math.Clamp(Vector2.Dot(away, along) / along.LengthSquared(), 0, 1);
            nearest = Math.Min(nearest, (away - along * part).LengthSquared());
            if (from.Y <= point.Y != to.Y <= point.Y && (along.X * away.Y - along.Y * away.X > 0) == to.Y > from.Y)
                winding += to.Y > from.Y ? 1 : -1;
        }
        return winding != 0 ? MathF.Sqrt(nearest) : -MathF.Sqrt(nearest);
    }
}
