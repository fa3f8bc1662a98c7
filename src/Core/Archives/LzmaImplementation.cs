/*
 * Packs and unpacks byte arrays in the LZip format and reads 7z archives, either one entry into
 * memory or files onto the disk. The buffer methods answer damaged input with null, while
 * Decompress7ZipFile turns failures into ExtractionResult codes. It first maps the wanted entry
 * names to target paths, then Extract walks through the archive once and CopyChecked verifies what
 * it writes. NameOf gives the form in which names are compared throughout, and IsDamage decides
 * which exceptions mean bad data.
 */
using System.Buffers.Binary;
using Kernova.Utils.Cryptography;
using SharpCompress.Archives;
using SharpCompress.Archives.SevenZip;
using SharpCompress.Common;
using SharpCompress.Compressors;
using SharpCompress.Compressors.LZMA;

namespace Kernova.Utils.Compress;

public sealed class LzmaImplementation : ILzmaCompressor
{
    public byte[]? CompressBuffer(byte[] bytes)
    {
        var compressed = new MemoryStream();
        // The end of the LZip data is written when the stream is disposed, so the result can be
        // taken only after this using. leaveOpen keeps the memory stream usable until then.
        using (var stream = LZipStream.Create(compressed, CompressionMode.Compress, leaveOpen: true))
            stream.Write(bytes, 0, bytes.Length);
        return compressed.ToArray();
    }

    public byte[]? DecompressBuffer(byte[] bytes)
    {
        try
        {
            using var stream = LZipStream.Create(new MemoryStream(bytes), CompressionMode.Decompress, leaveOpen: false);
            var buffer = new MemoryStream();
            stream.CopyTo(buffer);
            byte[] restored = buffer.ToArray();
            // The last 20 bytes tell the checksum and the length of what was compressed.
            var end = bytes.AsSpan(bytes.Length - 20);
            // Bytes 0 to 3 of this tail are the CRC-32 and bytes 4 to 11 the length, both
            // little-endian. For input shorter than 20 bytes AsSpan throws an
            // ArgumentOutOfRangeException, which IsDamage accepts, so that too ends as null.
            return (uint)OptimizedCRC32.Compute(restored) == BinaryPrimitives.ReadUInt32LittleEndian(end)
                && restored.Length == BinaryPrimitives.ReadInt64LittleEndian(end[4..])
                ? restored
                : null;
        }
        catch (Exception e) when (IsDamage(e))
        {
            return null;
        }
    }

    public byte[]? DecompressBuffer(string archivePath, string entry)
    {
        try
        {
            using var archive = SevenZipArchive.OpenArchive(archivePath);
            // NameOf is applied to the archive's names but not to the argument, so entry must use
            // forward slashes and have no slash at its end.
            if (archive.Entries.FirstOrDefault(e => NameOf(e) == entry) is not { } found)
                return null;
            using var stream = found.OpenEntryStream();
            var restored = new MemoryStream();
            stream.CopyTo(restored);
            return restored.ToArray();
        }
        catch (Exception e) when (IsDamage(e) || e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>
    /// Files that would land outside of the extraction folder make the whole archive fail, before anything is written, and so do more
    /// than the disk has room for.
    /// </summary>
    public int Decompress7ZipFile(string archivePath, string extractionPath, string? entry, bool fullPaths, int[]? progress)
    {
        if (!File.Exists(archivePath))
            return ExtractionResult.NoArchive;
        // The order of the catches matters. DirectoryNotFoundException and EndOfStreamException
        // are IOExceptions and would otherwise end as WriteFailed; InvalidFormatException is a
        // SharpCompressException and would end as Damaged.
        try
        {
            using var archive = SevenZipArchive.OpenArchive(archivePath);
            // Two entries with the same cleaned name make ToDictionary throw an ArgumentException,
            // which is reported as Damaged before anything is written.
            var wanted = archive.Entries
                .Where(e => entry is null || NameOf(e) == entry)
                .ToDictionary(NameOf, e => TargetOf(e, extractionPath, fullPaths));
            if (entry is not null && wanted.Count == 0)
                return ExtractionResult.NoSuchEntry;
            if (wanted.ContainsValue(null))
                return ExtractionResult.BadOutputPath;
            return Extract(archive, wanted, fullPaths, progress ?? [0]);
        }
        catch (OutOfMemoryException)
        {
            return ExtractionResult.OutOfMemory;
        }
        catch (Exception e) when (e is UnauthorizedAccessException or DirectoryNotFoundException)
        {
            return ExtractionResult.BadOutputPath;
        }
        catch (InvalidFormatException)
        {
            return ExtractionResult.UnknownFormat;
        }
        catch (Exception e) when (IsDamage(e))
        {
            return ExtractionResult.Damaged;
        }
        catch (IOException)
        {
            return ExtractionResult.WriteFailed;
        }
        catch (Exception)
        {
            return ExtractionResult.UnknownError;
        }
    }

    private static int Extract(IArchive archive, Dictionary<string, string?> wanted, bool fullPaths, int[] progress)
    {
        // At least 1, because the percentage is divided by it and the wanted entries may all have
        // size 0. With a total of 2000 and 500 bytes done, progress is 500 * 100 / 2000 = 25.
        long total = long.Max(1, archive.Entries.Where(e => wanted.ContainsKey(NameOf(e))).Sum(e => e.Size));
        if (total > NativeHelper.GetFreeDiskSpace())
            return ExtractionResult.WriteFailed;
        long done = 0;
        using var reader = archive.ExtractAllEntries();
        while (reader.MoveToNextEntry())
        {
            var entry = reader.Entry;
            if (!wanted.TryGetValue(NameOf(entry), out string? target))
                continue;
            if (entry.IsDirectory)
            {
                if (fullPaths)
                    Directory.CreateDirectory(target!);
                continue;
            }
            // The folder is made here as well, since a file's entry may come before its folder's
            // or without one, and short paths skip folder entries.
            Directory.CreateDirectory(Path.GetDirectoryName(target!)!);
            // Data goes to a neighbouring file first and takes the target's name only after its
            // check, so a damaged entry leaves an existing target as it was. Files finished
            // earlier in the same run stay.
            string side = target + "~";
            try
            {
                // Both streams must be closed before the move, hence the inner block.
                using (var input = reader.OpenEntryStream())
                using (var output = File.Create(side))
                {
                    if (!CopyChecked(input, output, entry, count => progress[0] = (int)((done += count) * 100 / total)))
                        return ExtractionResult.Damaged;
                }
                File.Move(side, target!, overwrite: true);
            }
            finally
            {
                // After a successful move there is nothing left under this name, and File.Delete
                // accepts that.
                File.Delete(side);
            }
        }
        return ExtractionResult.Success;
    }

    /// <summary>
    /// Copies an entry and tells whether its size and CRC match what the archive declares. The loop
    /// stops once the declared size is exceeded, so at most one buffer too much is written. For a
    /// declared 100000, full reads give 81920 and 18080, and one more read must return 0; a single
    /// extra byte makes the size 100001 and the result false. Empty entries pass without a CRC
    /// comparison.
    /// </summary>
    private static bool CopyChecked(Stream input, Stream output, IEntry entry, Action<int> report)
    {
        var checksum = new OptimizedCRC32();
        var buffer = new byte[81920];
        long size = 0;
        for (int count; size <= entry.Size && (count = input.Read(buffer, 0, buffer.Length)) > 0; size += count)
        {
            checksum.Update(buffer, 0, count);
            output.Write(buffer, 0, count);
            report(count);
        }
        return size == entry.Size && (size == 0 || (uint)checksum.Value == (uint)entry.Crc);
    }

    private static string NameOf(IEntry entry) => entry.Key!.Replace('\\', '/').TrimEnd('/');

    /// <summary>Null when the place is not below the extraction folder.</summary>
    private static string? TargetOf(IEntry entry, string extractionPath, bool fullPaths)
    {
        string root = Path.GetFullPath(extractionPath);
        string name = NameOf(entry);
        // Tested after resolving, because Path.Combine drops the root when the name is absolute
        // and ".." can climb out of it. The separator in the test matters: with root "/data/out",
        // the name "../out2/x" resolves to "/data/out2/x", which starts with the root's text but
        // not with "/data/out/".
        string target = Path.GetFullPath(Path.Combine(root, fullPaths ? name : Path.GetFileName(name)));
        return target.StartsWith(Path.TrimEndingDirectorySeparator(root) + Path.DirectorySeparatorChar, StringComparison.Ordinal) ? target : null;
    }

    /// <summary>
    /// Kinds that decoding bad data can raise. The ArgumentException also covers its subclasses for
    /// null and out-of-range arguments.
    /// </summary>
    private static bool IsDamage(Exception e) =>
        e is SharpCompressException or InvalidDataException or EndOfStreamException or IndexOutOfRangeException or ArgumentException or OverflowException;
}
