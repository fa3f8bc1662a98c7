/*
 * Builds a sheet: numbered page images and an index of where each picture lies in them. Drawings
 * that the former sheet already holds are cut out of it, the others are painted and trimmed. Then
 * PagePacker gives every picture its spot, and only after that can the page size, the index and
 * the pages be made, since all of them count on the spots. Pages that would come out the same are
 * left as they are.
 */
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

    /// <param name="drawings">With their names and files; read only when they have to be painted.</param>
    /// <param name="isPainted">Whether the sheet that lies there has the drawing of a file as it is now.</param>
    public static void Build(IReadOnlyList<(string Name, string File, Lazy<Drawing> Drawing)> drawings, Predicate<string> isPainted, float scale, string sheet, Written written, int highestPage = PagePacker.PageSize)
    {
        // Opened before anything is written: the constructor reads the old index and page files
        // into memory, so both can be replaced while pictures are still cut from them.
        var former = drawings.Any(drawing => isPainted(drawing.File)) ? new PaintedSheet(written.PathOf(sheet + ".atlas")) : null;
        var pictures = new Picture[drawings.Count];
        Parallel.For(0, drawings.Count, i =>
        {
            var (name, file, drawing) = drawings[i];
            pictures[i] = isPainted(file) ? new Picture(name, file, former!.FrameOf(name), () => former.Cut(name)) : Paint(drawing.Value, scale);
        });
        Pack(pictures, highestPage);
        // There must be at least one drawing, as nothing has no maximum.
        var pages = pictures.Max(static picture => picture.Spot.Page) + 1;
        // Pages share one size: a few pictures don't fill a whole one.
        var (width, height) = (pictures.Max(static picture => picture.Right), pictures.Max(static picture => picture.Bottom));

        var files = Enumerable.Range(0, pages).Select(page => $"{sheet}_{page}.png").ToArray();
        var index = new AtlasIndex(scale, width, height, files, pictures.ToDictionary(static picture => picture.Name, picture => picture.FrameIn(height)));
        using (var file = written.Create(sheet + ".atlas"))
            index.Write(file);
        Parallel.For(0, pages, page =>
        {
            var file = written.PathOf(files[page]);
            if (former?.HasPage(page, index) == true)
                return;
            using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
            using (var canvas = new SKCanvas(bitmap))
                foreach (var picture in pictures.Where(picture => picture.Spot.Page == page))
                    picture.Draw(canvas);
            using var stream = File.Create(file);
            PngFile.Write(bitmap, stream);
        });
    }

    private static void Pack(Picture[] pictures, int highestPage)
    {
        foreach (var picture in pictures)
        {
            // A page is square, so turning cannot help a side that is too long. With the margins,
            // 2044 pixels are the most that fit: 2044 + 2 * 2 = 2048.
            if (Math.Max(picture.Room.Width, picture.Room.Height) > PagePacker.PageSize)
            {
                throw new ContentError(picture.File, 0,
                    $"{picture.Room.Width - 2 * Margin} × {picture.Room.Height - 2 * Margin} pixels don't fit into a page of {PagePacker.PageSize}; data-scale makes the picture smaller.");
            }
        }
        var spots = PagePacker.Pack([.. pictures.Select(static picture => picture.Room)], mayTurn: true, highestPage);
        for (var i = 0; i < pictures.Length; i++)
            pictures[i].Spot = spots[i];
    }

    private static Picture Paint(Drawing drawing, float scale)
    {
        // At 2 pixels per unit, data-scale="0.5" leaves 1. Border and unit below are multiplied by
        // the same product, so they are in pixels of this picture.
        scale *= drawing.Scale;
        using var bitmap = drawing.Paint(scale);
        // Border widths count from the edges of the whole drawing, so one with a border keeps its
        // empty margins.
        var kept = drawing.Border == default ? Visible(bitmap) : bitmap.Info.Rect;
        var pixels = new SKBitmap();
        // The subset shares its pixels with the bitmap and keeps them alive after the bitmap is
        // disposed.
        bitmap.ExtractSubset(pixels, kept);
        // Drawings count from the top, frames from the bottom, so both offset and pivot are
        // flipped. In a drawing of 128 × 128, the pivot "64 110" becomes 0.5 and 1 - 110 / 128,
        // about 0.14.
        var frame = new AtlasFrame(
            0, 0, 0, kept.Width, kept.Height, false,
            new Vector2(bitmap.Width, bitmap.Height),
            new Vector2(kept.Left, bitmap.Height - kept.Bottom),
            new Vector2(drawing.Pivot.X / drawing.Size.X, 1 - drawing.Pivot.Y / drawing.Size.Y),
            drawing.Border * scale,
            drawing.Unit * scale,
            Silhouette.Trace(bitmap, kept));
        return new Picture(drawing.Name, drawing.File, frame, () => pixels);
    }

    /// <summary>What is not empty, with one empty pixel around it where there is any, for smooth edges.</summary>
    private static SKRectI Visible(SKBitmap bitmap)
    {
        // One number per pixel; this needs four bytes for each and rows without padding.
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
        // An empty drawing still gets a frame, of one pixel.
        if (right == 0)
            return new SKRectI(0, 0, 1, 1);
        // Right and bottom are exclusive: pixels 10 to 19 of a row of 100 give 10 and 20, and with
        // the extra pixel 9 and 21.
        return new SKRectI(Math.Max(left - 1, 0), Math.Max(top - 1, 0), Math.Min(right + 1, width), Math.Min(bottom + 1, height));
    }

    /// <param name="frame">All but its place.</param>
    /// <param name="pixels">What is kept of the drawing.</param>
    private sealed class Picture(string name, string file, AtlasFrame frame, Func<SKBitmap> pixels)
    {
        public string Name => name;

        public string File => file;

        /// <summary>What it takes in a page.</summary>
        public (int Width, int Height) Room => (frame.Width + 2 * Margin, frame.Height + 2 * Margin);

        /// <summary>
        /// Set by Pack; the edges, FrameIn and Draw are right only afterwards.
        /// </summary>
        public Spot Spot { get; set; }

        public int Right => X + Width + Margin;

        public int Bottom => Y + Height + Margin;

        private int X => Spot.X + Margin;

        private int Y => Spot.Y + Margin;

        private int Width => Spot.Turned ? frame.Height : frame.Width;

        private int Height => Spot.Turned ? frame.Width : frame.Height;

        /// <summary>
        /// Width and height are those in the page, already swapped for a turned picture. Y counts
        /// from the bottom: on a page 100 high, a picture 10 high at Y 2 gets 88.
        /// </summary>
        public AtlasFrame FrameIn(int pageHeight) => frame with { Page = Spot.Page, X = X, Y = pageHeight - Y - Height, Width = Width, Height = Height, Turned = Spot.Turned };

        public void Draw(SKCanvas canvas)
        {
            // A quarter clockwise: the upper left corner of the picture comes to the upper right
            // of its place. PaintedSheet turns it back the opposite way, so both have to change
            // together.
            var place = Spot.Turned ? new SKMatrix(0, -1, X + Width, 1, 0, Y, 0, 0, 1) : SKMatrix.CreateTranslation(X, Y);
            // Disposed after drawing, so a freshly painted picture can be drawn only once.
            using var bitmap = pixels();
            using var shader = bitmap.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, place);
            using var paint = new SKPaint { Shader = shader };
            // The rectangle is larger than the picture by the margin, which the clamped shader
            // fills with the edge pixels.
            canvas.DrawRect(X - Margin, Y - Margin, Width + 2 * Margin, Height + 2 * Margin, paint);
        }
    }
}
