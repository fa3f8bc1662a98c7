using System.Buffers.Binary;
using System.IO.Compression;

namespace Engine;

/// <summary>
/// Reads pages of packed pictures: PNG files of plain RGBA pixels, whose rows are stored as they are or as differences to
/// the left or upper neighbour. That is all the content builder writes, and takes a fraction of what any PNG takes.
/// </summary>
public static class PageFile
{
    private const int PixelSize = 4;
    private const int HeaderEnd = 33;

    /// <summary>Fills the lower left of an empty page, bottom row first.</summary>
    /// <exception cref="InvalidDataException">The file is no such page, or larger than this one.</exception>
    public static void Read(byte[] file, Span<byte> page, int pageWidth, int pageHeight)
    {
        if (file.Length < HeaderEnd || !file.AsSpan(12, 4).SequenceEqual("IHDR"u8) || file[24] != 8 || file[25] != 6 || file[28] != 0)
            throw new InvalidDataException("This is no page of pictures.");
        int width = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(16)), height = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(20));
        if (width > pageWidth || height > pageHeight)
            throw new InvalidDataException($"{width} × {height} pixels don't fit into {pageWidth} × {pageHeight}.");

        using var rows = new ZLibStream(JoinData(file), CompressionMode.Decompress);
        Span<byte> above = new byte[width * PixelSize];
        for (int y = height - 1; y >= 0; y--)
        {
            int difference = rows.ReadByte();
            var row = page.Slice(y * pageWidth * PixelSize, above.Length);
            rows.ReadExactly(row);
            Restore(row, above, difference);
            above = row;
        }
    }

    /// <summary>The packed rows may lie in several pieces.</summary>
    private static MemoryStream JoinData(byte[] file)
    {
        var data = new MemoryStream(file.Length);
        for (int place = HeaderEnd; place + 8 <= file.Length;)
        {
            int size = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(place));
            if (size < 0 || size > file.Length - place - 8)
                throw new InvalidDataException("The page is cut off.");
            if (file.AsSpan(place + 4, 4).SequenceEqual("IDAT"u8))
                data.Write(file, place + 8, size);
            place += size + 12;
        }
        data.Position = 0;
        return data;
    }

    private static void Restore(Span<byte> row, ReadOnlySpan<byte> above, int difference)
    {
        switch (difference)
        {
            case 0:
                break;
            case 1:
                for (int i = PixelSize; i < row.Length; i++)
                    row[i] += row[i - PixelSize];
                break;
            case 2:
                for (int i = 0; i < row.Length; i++)
                    row[i] += above[i];
                break;
            default:
                throw new InvalidDataException($"The page has a row of kind {difference}.");
        }
    }
}
