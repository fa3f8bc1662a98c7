using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Pictures;

/// <summary>Paints drawings, cuts off their empty margins and packs them into pages.</summary>
public static class AtlasBuilder
{
    /// <summary>Room around each picture; its outermost pixels go on into it, so that neighbours never shine through.</summary>
    private const int Margin = 2;

    public static void Build(IReadOnlyList<Drawing> drawings, float scale, string name, Written written, int highestPage = PagePacker.PageSize)
    {
        var pictures = new Picture[drawings.Count];
        Parallel.For(0, drawings.Count, i => pictures[i] = Picture.Paint(drawings[i], scale));
        Pack(pictures, highestPage);
        var pages = pictures.Max(static picture => picture.Spot.Page) + 1;
        // Pages share one size: a few pictures don't fill a whole one.
        var (width, height) = (pictures.Max(static picture => picture.Right), pictures.Max(static picture => picture.Bottom));

        var files = Enumerable.Range(0, pages).Select(page => $"{name}_{page}.png").ToArray();
        var frames = pictures.ToDictionary(picture => picture.Drawing.Name, picture => picture.Frame(height));
        using (var index = written.Create(name + ".atlas"))
            new AtlasIndex(scale, width, height, files, frames).Write(index);
        Parallel.For(0, pages, page =>
        {
            using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
            using (var canvas = new SKCanvas(bitmap))
                foreach (var picture in pictures.Where(picture => picture.Spot.Page == page))
                    picture.Draw(canvas);
            using var file = written.Create(files[page]);
            PngFile.Write(bitmap, file);
        });
        foreach (var picture in pictures)
            picture.Bitmap.Dispose();
    }

    private static void Pack(Picture[] pictures, int highestPage)
    {
        foreach (var picture in pictures)
        {
            if (Math.Max(picture.Room.Width, picture.Room.Height) > PagePacker.PageSize)
            {
                throw new ContentError(picture.Drawing.File, 0,
                    $"{picture.Kept.Width} × {picture.Kept.Height} pixels don't fit into a page of {PagePacker.PageSize}; data-scale makes the picture smaller.");
            }
        }
        var spots = PagePacker.Pack([.. pictures.Select(static picture => picture.Room)], mayTurn: true, highestPage);
        for (var i = 0; i < pictures.Length; i++)
            pictures[i].Spot = spots[i];
    }

    private sealed class Picture(Drawing drawing, SKBitmap bitmap, SKRectI kept, float scale)
    {
        public Drawing Drawing => drawing;

        public SKBitmap Bitmap => bitmap;

        public SKRectI Kept => kept;

        /// <summary>What it takes in a page.</summary>
        public (int Width, int Height) Room => (kept.Width + 2 * Margin, kept.Height + 2 * Margin);

        public Spot Spot { get; set; }

        public int Right => X + Width + Margin;

        public int Bottom => Y + Height + Margin;

        private int X => Spot.X + Margin;

        private int Y => Spot.Y + Margin;

        private int Width => Spot.Turned ? kept.Height : kept.Width;

        private int Height => Spot.Turned ? kept.Width : kept.Height;

        public static Picture Paint(Drawing drawing, float scale)
        {
            scale *= drawing.Scale;
            var bitmap = drawing.Paint(scale);
            var kept = drawing.Border == default ? Visible(bitmap) : bitmap.Info.Rect;
            return new Picture(drawing, bitmap, kept, scale);
        }

        public AtlasFrame Frame(int pageHeight) => new(
            Spot.Page, X, pageHeight - Y - Height, Width, Height, Spot.Turned,
            new Vector2(bitmap.Width, bitmap.Height),
            new Vector2(kept.Left, bitmap.Height - kept.Bottom),
            new Vector2(drawing.Pivot.X / drawing.Size.X, 1 - drawing.Pivot.Y / drawing.Size.Y),
            drawing.Border * scale,
            drawing.Unit * scale,
            Silhouette.Trace(bitmap, kept));

        public void Draw(SKCanvas canvas)
        {
            using var part = new SKBitmap();
            bitmap.ExtractSubset(part, kept);
            var place = Spot.Turned ? new SKMatrix(0, -1, X + Width, 1, 0, Y, 0, 0, 1) : SKMatrix.CreateTranslation(X, Y);
            using var shader = part.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, place);
            using var paint = new SKPaint { Shader = shader };
            canvas.DrawRect(X - Margin, Y - Margin, Width + 2 * Margin, Height + 2 * Margin, paint);
        }

        /// <summary>What is not empty, with one empty pixel around it where there is any, for smooth edges.</summary>
        private static SKRectI Visible(SKBitmap bitmap)
        {
            var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
            var (width, height) = (bitmap.Width, bitmap.Height);
            var (left, top, right, bottom) = (width, height, 0, 0);
            for (var y = 0; y < height; y++)
            {
                // Premultiplied, a pixel is empty when it is 0.
                var row = pixels.Slice(y * width, width);
                var first = row.IndexOfAnyExcept(0u);
                if (first < 0)
                    continue;
                (left, right) = (Math.Min(left, first), Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1));
                (top, bottom) = (Math.Min(top, y), y + 1);
            }
            if (right == 0)
                return new SKRectI(0, 0, 1, 1);
            return new SKRectI(Math.Max(left - 1, 0), Math.Max(top - 1, 0), Math.Min(right + 1, width), Math.Min(bottom + 1, height));
        }
    }
}
