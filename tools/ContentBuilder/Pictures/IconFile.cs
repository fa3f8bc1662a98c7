/*
 * Writes an icon as a head, a table with one entry per size, and then the PNG pictures themselves.
 * All are painted first, because the table holds their lengths and positions.
 */
using SkiaSharp;

namespace ContentBuilder.Pictures;

/// <summary>An icon for windows and program files: one square drawing in all sizes that desktops show.</summary>
public static class IconFile
{
    private static readonly int[] Sizes = [16, 24, 32, 48, 64, 256];

    public static void Write(Drawing drawing, Stream stream)
    {
        byte[][] pictures = [.. Sizes.Select(size => Paint(drawing, size))];
        // Closes the stream as well when done.
        using var writer = new BinaryWriter(stream);
        ushort[] head = [0, 1, (ushort)Sizes.Length];
        foreach (var number in head)
            writer.Write(number);
        // Positions count from the beginning of the file: 6 bytes of head and 6 entries of 16 put
        // the first picture at 102.
        var start = sizeof(ushort) * head.Length + 16 * Sizes.Length;
        foreach (var (size, picture) in Sizes.Zip(pictures))
        {
            // 256 is written as 0.
            writer.Write((byte)size);
            writer.Write((byte)size);
            writer.Write((ushort)0);
            writer.Write((ushort)1);
            writer.Write((ushort)32);
            writer.Write(picture.Length);
            writer.Write(start);
            start += picture.Length;
        }
        foreach (var picture in pictures)
            writer.Write(picture);
    }

    private static byte[] Paint(Drawing drawing, int size)
    {
        // Only the width sets the scale, so the drawing must be square to match its entry.
        using var bitmap = drawing.Paint(size / drawing.Size.X);
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
