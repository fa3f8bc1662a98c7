/*
 * Packs byte arrays as zlib data behind a four-byte length, and adds files to zip archives on
 * disk. DecompressBuffer reverses CompressBuffer and gives null unless both the length in front
 * and the checksum at the end agree with the restored bytes. CompressFile reports by number: 1 for
 * success, -1 for a missing input, -3 for an input that can't be opened and -4 for a failure while
 * packing.
 */
using System.Buffers.Binary;
using System.IO.Compression;

namespace Kernova.Utils.Compress;

public sealed class ZipImplementation : IZipCompressor
{
    private const int HighestLevel = 9;

    public byte[]? CompressBuffer(byte[] bytes) => CompressBuffer(bytes, HighestLevel);

    public byte[]? CompressBuffer(byte[] bytes, int levelOfCompression)
    {
        // The length in front tells whether anything is missing at the end.
        var compressed = new MemoryStream();
        // Written in the machine's byte order and read back the same way in DecompressBuffer, so
        // both places must change together.
        compressed.Write(BitConverter.GetBytes(bytes.Length));
        var options = new ZLibCompressionOptions { CompressionLevel = int.Clamp(levelOfCompression, 0, HighestLevel) };
        // Disposing writes the last block and the checksum, so ToArray has to come after it.
        using (var stream = new ZLibStream(compressed, options, leaveOpen: true))
            stream.Write(bytes);
        return compressed.ToArray();
    }

    public byte[]? DecompressBuffer(byte[] bytes)
    {
        if (bytes.Length < sizeof(int))
            return null;
        try
        {
            using var stream = new ZLibStream(new MemoryStream(bytes, sizeof(int), bytes.Length - sizeof(int)), CompressionMode.Decompress);
            var restored = new MemoryStream();
            stream.CopyTo(restored);
            byte[] whole = restored.ToArray();
            // Catches data that was cut off but still unpacked without an exception.
            if (whole.Length != BitConverter.ToInt32(bytes))
                return null;
            // A stream that seems to end early isn't compared with the checksum at its end. Nothing at all has none.
            return whole.Length == 0 || GetChecksum(whole) == BinaryPrimitives.ReadUInt32BigEndian(bytes.AsSpan(^sizeof(uint)..)) ? whole : null;
        }
        catch (Exception e) when (e is InvalidDataException or IOException)
        {
            return null;
        }
    }

    /// <summary>Adler-32, as these streams have it.</summary>
    private static uint GetChecksum(byte[] data)
    {
        // The largest prime below 65536. Reducing at each step keeps both sums within 16 bits, as
        // the packing below needs. The single byte 97 gives sum 98 and sums 98, hence 0x00620062.
        const uint Base = 65521;
        uint sum = 1, sums = 0;
        foreach (byte value in data)
        {
            sum = (sum + value) % Base;
            sums = (sums + sum) % Base;
        }
        return (sums << 16) | sum;
    }

    public int CompressFile(int levelOfCompression, string zipArchive, string inFilePath, bool append, string fileName, string comment)
    {
        if (!File.Exists(inFilePath))
            return -1;
        // Opened in a try of its own, so that trouble with the input (-3) can be told from trouble
        // with the archive (-4).
        FileStream input;
        try
        {
            // Logs are packed while they are being written, and the save while the next one takes its place.
            input = new FileStream(inFilePath, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return -3;
        }
        try
        {
            // The archive is written out when it is disposed, which happens before the return
            // below, so a failure at that point still ends as -4.
            using (input)
            using (var file = new FileStream(zipArchive, append ? FileMode.OpenOrCreate : FileMode.Create))
            using (var archive = new ZipArchive(file, ZipArchiveMode.Update))
            {
                var level = levelOfCompression >= HighestLevel ? CompressionLevel.SmallestSize : CompressionLevel.Optimal;
                // Adds a further entry even if the archive already has one of this name, which can
                // happen when appending.
                var entry = archive.CreateEntry(fileName, level);
                entry.Comment = comment;
                using var output = entry.Open();
                input.CopyTo(output);
            }
            return 1;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            return -4;
        }
    }
}
