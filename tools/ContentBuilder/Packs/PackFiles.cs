using System.Globalization;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Kernova.Utils.Cryptography;
using SharpCompress.Common;
using SharpCompress.Writers.SevenZip;

namespace ContentBuilder.Packs;

/// <summary>Writes packages, archives and checksums. The same files give the same bytes on every computer, so players fetch only what has changed.</summary>
public static class PackFiles
{
    private const int LargeFile = 65536;

    private static readonly DateTimeOffset NoTime = new(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>Packs a built folder into the zip that the game opens as a package.</summary>
    public static void WritePackage(string folder, string file) => WritePackage(FilesOf(folder), file);

    public static void WritePackage(IEnumerable<(string Name, string Path)> files, string file)
    {
        using var zip = new ZipArchive(File.Create(file), ZipArchiveMode.Create);
        foreach (var (name, path) in files.OrderBy(static file => file.Name, StringComparer.Ordinal))
        {
            var entry = zip.CreateEntry(name);
            entry.LastWriteTime = NoTime;
            using var target = entry.Open();
            using var source = File.OpenRead(path);
            source.CopyTo(target);
        }
    }

    public static void WriteArchive(string folder, string file)
    {
        using var stream = File.Create(file);
        using var writer = new SevenZipWriter(stream, new SevenZipWriterOptions(CompressionType.LZMA2));
        foreach (var (name, path) in FilesOf(folder))
        {
            using var source = File.OpenRead(path);
            writer.Write(name, source, NoTime.UtcDateTime);
        }
    }

    public static string Md5Of(string file)
    {
        using var stream = File.OpenRead(file);
        return Convert.ToHexStringLower(MD5.HashData(stream));
    }

    public static int CrcOf(string file) => OptimizedCRC32.Compute(File.ReadAllBytes(file));

    /// <summary>As the game checks the folder of an update: names, and contents unless they are large, in the order of the names' checksums.</summary>
    public static string ChecksumOf(string folder)
    {
        var crc = new OptimizedCRC32();
        foreach (var (name, path) in FilesOf(folder).OrderBy(file => OptimizedCRC32.Compute(Encoding.ASCII.GetBytes(file.Name))))
        {
            crc.Update(Encoding.ASCII.GetBytes(name));
            if (name.EndsWith(".bytes", StringComparison.Ordinal) || new FileInfo(path).Length < LargeFile)
                crc.Update(File.ReadAllBytes(path));
        }
        return crc.Value.ToString("X", CultureInfo.InvariantCulture);
    }

    /// <summary>By name below the folder.</summary>
    public static IEnumerable<(string Name, string Path)> FilesOf(string folder) => Directory.GetFiles(folder, "*", SearchOption.AllDirectories)
        .Select(path => (Name: Path.GetRelativePath(folder, path).Replace('\\', '/'), path))
        .OrderBy(file => file.Name, StringComparer.Ordinal);
}
