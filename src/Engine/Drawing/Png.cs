/*
 * Encode builds the whole file in memory: signature, header chunk, one chunk with all packed rows,
 * and an empty end chunk. Straighten turns each row's colours back from premultiplied, and
 * WriteChunk frames each block with its length, name and checksum.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;

namespace Engine;

/// <summary>Writes pictures as PNG files.</summary>
public static class Png
{
    /// <param name="pixels">Premultiplied, bottom row first, as <see cref="RenderImage.ReadPixels()"/> gives them.</param>
    public static byte[] Encode(ReadOnlySpan<byte> pixels, int width, int height)
    {
        var file = new MemoryStream();
        file.Write([0x89, (byte)'P', (byte)'N', (byte)'G', 13, 10, 26, 10]);
        // Eight bits a channel and colour type 6, which is RGBA. The last three bytes stay 0: the
        // standard packing and filtering, no interlacing.
        Span<byte> header = stackalloc byte[13];
        BinaryPrimitives.WriteInt32BigEndian(header, width);
        BinaryPrimitives.WriteInt32BigEndian(header[4..], height);
        (header[8], header[9]) = (8, 6);
        WriteChunk(file, "IHDR", header);

        var packed = new MemoryStream();
        // The stream writes its last bytes only when disposed, so this block must end before
        // packed is read.
        using (var rows = new ZLibStream(packed, CompressionLevel.Fastest, leaveOpen: true))
        {
            // The first byte names the row's filter; it stays 0 for none.
            var row = new byte[1 + width * 4];
            for (int y = height - 1; y >= 0; y--)
            {
                Straighten(pixels.Slice(y * width * 4, width * 4), row.AsSpan(1));
                rows.Write(row);
            }
        }
        // The buffer can be longer than what was written, hence the cut to Length.
        WriteChunk(file, "IDAT", packed.GetBuffer().AsSpan(0, (int)packed.Length));
        WriteChunk(file, "IEND", []);
        return file.ToArray();
    }

    /// <summary>
    /// Divides by alpha with rounding: 64 at alpha 128 gives (64 * 255 + 64) / 128 = 128. Alpha 0
    /// gives black, and a colour above its alpha is held at 255.
    /// </summary>
    internal static void Straighten(ReadOnlySpan<byte> premultiplied, Span<byte> straight)
    {
        for (int i = 0; i < premultiplied.Length; i += 4)
        {
            int alpha = premultiplied[i + 3];
            for (int part = 0; part < 3; part++)
                straight[i + part] = (byte)(alpha == 0 ? 0 : Math.Min((premultiplied[i + part] * 255 + alpha / 2) / alpha, 255));
            straight[i + 3] = (byte)alpha;
        }
    }

    private static void WriteChunk(Stream file, string name, ReadOnlySpan<byte> data)
    {
        Span<byte> number = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(number, data.Length);
        file.Write(number);
        var nameBytes = Encoding.ASCII.GetBytes(name);
        file.Write(nameBytes);
        file.Write(data);
        // The checksum covers name and data but not the length. It starts with all bits set, runs
        // on from name to data and is inverted last.
        BinaryPrimitives.WriteUInt32BigEndian(number, ~Checksum(data, Checksum(nameBytes, uint.MaxValue)));
        file.Write(number);
    }

    private static uint Checksum(ReadOnlySpan<byte> data, uint sum)
    {
        foreach (byte value in data)
        {
            sum ^= value;
            for (int bit = 0; bit < 8; bit++)
                sum = (sum & 1) != 0 ? sum >> 1 ^ 0xEDB88320 : sum >> 1;
        }
        return sum;
    }
}
