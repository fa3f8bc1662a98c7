namespace Kernova.Utils.Files;

/// <summary>Where files are kept.</summary>
public interface IFiles
{
    bool CreateDirectory(string dir, out Exception? exception);

    bool DeleteDirectoryRecursiveSafe(string path);

    /// <summary>Deletes all empty folders below; the start folder stays.</summary>
    bool DeleteEmptyDirectoriesRecursive(string startFolder);

    /// <summary>In all subfolders, too; none when the folder is missing.</summary>
    FileInfo[] GetFilesFromDirectory(string path, string mask);

    bool Exists(string path);

    /// <summary>True also when there was nothing to delete.</summary>
    bool Delete(string? path);

    /// <summary>Leaves subfolders alone.</summary>
    void DeleteFilesByMask(string path, string mask);

    Stream OpenStream(string path);

    byte[]? LoadBytesFromFile(string path);

    string? LoadTextFromFile(string path);

    byte[]? LoadBytesFromFile(string path, out string? error);

    string? LoadTextFromFile(string path, out string? error);

    /// <summary>A part of a file. What lies past its end reads as zero characters.</summary>
    string LoadTextFromStream(string path, long position, int length);

    /// <summary>The file holds either the new content, whole, or what it held before.</summary>
    bool WriteBytesToFile(string path, byte[] bytes);

    /// <inheritdoc cref="WriteBytesToFile"/>
    bool WriteTextToFile(string path, string text);

    /// <summary>Packs files for the content server, under the names that they have below the working directory.</summary>
    void Make7zArchiveExternal(IEnumerable<string> files, string outputPath, string relativeWorkingDirectory);

    /// <summary>An existing destination is an error.</summary>
    void Copy(string source, string destination);
}
