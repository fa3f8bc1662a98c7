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

    /// <summary>A page as it was written.</summary>
    public static SKBitmap Read(byte[] file)
    {
        using var codec = SKCodec.Create(new SKMemoryStream(file));
        var bitmap = new SKBitmap(codec.Info.WithColorType(SKColorType.Rgba8888).WithAlphaType(SKAlphaType.Premul));
        codec.GetPixels(bitmap.Info.WithAlphaType(SKAlphaType.Unpremul), bitmap.GetPixels());
        return bitmap;
    }
}
