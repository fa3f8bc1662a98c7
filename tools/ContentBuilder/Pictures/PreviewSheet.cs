using SkiaSharp;

namespace ContentBuilder.Pictures;

/// <summary>All drawings with their names on one picture, for people to look at.</summary>
public static class PreviewSheet
{
    private const int Width = 1600;
    private const int Gap = 14;
    private const int Label = 16;
    private const int Largest = 380;

    public static void Write(IReadOnlyList<Drawing> drawings, string file, float scale)
    {
        var bitmaps = new SKBitmap[drawings.Count];
        Parallel.For(0, drawings.Count, i => bitmaps[i] = drawings[i].Paint(scale * Math.Min(1, Largest / Math.Max(drawings[i].Size.X, drawings[i].Size.Y))));

        var places = new SKPoint[drawings.Count];
        var (x, y, rowHeight) = (Gap, Gap, 0);
        for (var i = 0; i < drawings.Count; i++)
        {
            var width = Math.Max(bitmaps[i].Width, 90);
            if (x + width + Gap > Width)
                (x, y, rowHeight) = (Gap, y + rowHeight + Gap + Label, 0);
            places[i] = new SKPoint(x, y);
            x += width + Gap;
            rowHeight = Math.Max(rowHeight, bitmaps[i].Height);
        }

        using var sheet = new SKBitmap(Width, y + rowHeight + Gap + Label);
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(new SKColor(0x5A, 0x5F, 0x86));
        using var face = SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "faces", "OpenSans-Regular.ttf"));
        using var font = new SKFont(face, 11);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        for (var i = 0; i < drawings.Count; i++)
        {
            canvas.DrawBitmap(bitmaps[i], places[i], SKSamplingOptions.Default);
            canvas.DrawText(drawings[i].Name, places[i].X, places[i].Y + bitmaps[i].Height + 12, SKTextAlign.Left, font, ink);
            bitmaps[i].Dispose();
        }
        using var stream = File.Create(file);
        sheet.Encode(stream, SKEncodedImageFormat.Png, 100);
    }
}
