using SkiaSharp;

namespace ContentBuilder.Pictures;

public static class PngFile
{
    private static readonly SKPngEncoderOptions Quick = new(SKPngEncoderFilterFlags.Up, 4);

    /// <summary>Writes the pixels as they are, premultiplied, so that the game can hand them on to the graphics card.</summary>
    public static void Write(SKBitmap bitmap, Stream stream)
    {
        using var pixels = new SKPixmap(bitmap.Info.WithAlphaType(SKAlphaType.Unpremul), bitmap.GetPixels(), bitmap.RowBytes);
        using var data = pixels.Encode(Quick) ?? throw new InvalidOperationException("The page cannot be written as PNG.");
        data.SaveTo(stream);
    }
}
