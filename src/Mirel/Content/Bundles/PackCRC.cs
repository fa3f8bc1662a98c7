using System.Globalization;
using System.Text;
using Kernova.Utils.Cryptography;

namespace Kernova.Bundles;

/// <summary>Checksums of installed content.</summary>
public static class PackCRC
{
    // What systems and tools leave behind in folders.
    private static readonly string[] EXCLUDED_FILES = ["Thumbs.db", "desktop.ini"];
    private static readonly string[] EXCLUDED_DIRECTORIES = ["__MACOSX"];
    private static readonly string[] EXCLUDED_NAME_PATTERNS = [".*"];

    /// <summary>The checksum that version files have for this folder.</summary>
    public static string GetCRCForContent(string folder) => GetCRCForFolderFiles(folder, "*.bytes", BuildTimeConstants.FileSizeLimitForCrc);

    /// <summary>One checksum for a folder: the names of all files count, and the contents of small ones and of those that match the pattern.</summary>
    /// <returns>Hexadecimal, in upper case.</returns>
    public static string GetCRCForFolderFiles(string folderPath, string alwaysIncludedFileNamePattern, long maxLengthForCrcContens)
    {
        var crc = new CRC32();
        foreach (var file in GetRelevantFiles(folderPath).Select(file => new FileNameCrc(folderPath, file)).OrderBy(static file => file.Crc))
        {
            file.GetNameCrc(crc);
            if (PatternMatcher.StrictMatchPattern(alwaysIncludedFileNamePattern, file.Name) || file.GetLength() < maxLengthForCrcContens)
                file.GetFileCrc(crc);
        }
        return crc.Crc32Result.ToString("X", CultureInfo.InvariantCulture);
    }

    public static IEnumerable<FileInfo> GetRelevantFiles(string folder) => new DirectoryInfo(folder)
        .EnumerateFiles("*", SearchOption.AllDirectories)
        .Where(static file => !Array.Exists(EXCLUDED_DIRECTORIES, file.FullName.Contains)
            && !Array.Exists(EXCLUDED_NAME_PATTERNS, pattern => PatternMatcher.StrictMatchPattern(pattern, file.Name))
            && !EXCLUDED_FILES.Contains(file.Name));

    /// <summary>0 for a file that cannot be read. From any thread.</summary>
    public static int GetCRCForFile(string filePath)
    {
        var crc = new CRC32();
        return AddFile(crc, filePath) ? crc.Crc32Result : 0;
    }

    internal static bool AddFile(CRC32 crc, string filePath)
    {
        try
        {
            using var file = new FileStream(filePath, FileMode.Open, FileAccess.Read, FileShare.Read, bufferSize: 0);
            crc.GetCrc32(file);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            BugTrack.NotifyException(e, typeof(PackCRC), "Error get crc for " + filePath);
            return false;
        }
    }
}

/// <summary>A file of a pack. Files are hashed in the order of the checksums of their names.</summary>
public sealed class FileNameCrc
{
    private readonly FileInfo _file;
    private readonly byte[] _nameBytes;

    public FileNameCrc(string folder, FileInfo file)
    {
        _file = file;
        Name = Path.GetRelativePath(folder, file.FullName).Replace('\\', '/');
        _nameBytes = Encoding.ASCII.GetBytes(Name);
        Crc = OptimizedCRC32.Compute(_nameBytes);
    }

    /// <summary>Below the folder, with forward slashes.</summary>
    public string Name { get; }

    public int Crc { get; }

    public long GetLength() => _file.Length;

    public void GetNameCrc(CRC32 running) => running.SlurpBlock(_nameBytes, 0, _nameBytes.Length);

    public void GetFileCrc(CRC32 running) => PackCRC.AddFile(running, _file.FullName);
}

/// <summary>Numbers that the tools which publish content must use as well.</summary>
public static class BuildTimeConstants
{
    /// <summary>In bytes. Of larger files only the names count in the checksum of a folder.</summary>
    public const int FileSizeLimitForCrc = 65536;
}
