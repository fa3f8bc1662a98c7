using System.Numerics;
using SkiaSharp;

namespace ContentBuilder.Pictures;

/// <summary>Rough outlines of what pictures show, so that the game knows where they can be tapped.</summary>
public static class Silhouette
{
    private const int MostBands = 16;
    private const int LeastHeight = 6;

    /// <summary>Fainter pixels are shadows and soft rims.</summary>
    private const byte Visible = 100;

    /// <summary>A strip of the picture with its leftmost and rightmost pixel; y up.</summary>
    private readonly record struct Band(int Top, int Bottom, int Left, int Right)
    {
        public float Middle => (Top + Bottom) / 2f;
    }

    /// <summary>Parts with an empty strip between them get outlines of their own.</summary>
    /// <returns>Clockwise from the upper left; places count from the lower left corner of the kept part.</returns>
    public static Vector2[][] Trace(SKBitmap bitmap, SKRectI kept)
    {
        var count = Math.Clamp(kept.Height / LeastHeight, 1, MostBands);
        var outlines = new List<Vector2[]>();
        var part = new List<Band>();
        for (var i = 0; i <= count; i++)
        {
            if (i < count && FindBand(bitmap, kept, kept.Height * i / count, kept.Height * (i + 1) / count) is { } band)
            {
                part.Add(band);
            }
            else if (part.Count > 0)
            {
                outlines.Add(Surround(part));
                part.Clear();
            }
        }
        return [.. outlines];
    }

    private static Vector2[] Surround(List<Band> part)
    {
        var (first, last) = (part[0], part[^1]);
        return
        [
            new(first.Left, first.Top), new(first.Right, first.Top),
            .. part.Select(band => new Vector2(band.Right, band.Middle)),
            new(last.Right, last.Bottom), new(last.Left, last.Bottom),
            .. part.AsEnumerable().Reverse().Select(band => new Vector2(band.Left, band.Middle)),
        ];
    }

    private static Band? FindBand(SKBitmap bitmap, SKRectI kept, int from, int to)
    {
        var pixels = bitmap.GetPixelSpan();
        var (left, right) = (kept.Width, 0);
        for (var y = kept.Top + from; y < kept.Top + to; y++)
        {
            var row = pixels.Slice(y * bitmap.RowBytes + kept.Left * 4, kept.Width * 4);
            for (var x = 0; x < kept.Width; x++)
            {
                if (row[x * 4 + 3] < Visible)
                    continue;
                (left, right) = (Math.Min(left, x), Math.Max(right, x + 1));
            }
        }
        return right == 0 ? null : new Band(kept.Height - from, kept.Height - to, left, right);
    }
}
