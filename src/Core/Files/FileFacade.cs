/*
 * Gives the program static access to files by forwarding to the IFiles held by the single
 * instance, which must exist before the forwarding methods are called. The paired loaders differ
 * in who deals with an error: the shorter overload reports it, the longer hands it back. Failed
 * writes meet in HandleWriteToDiskException, which moves to the main thread and then either fires
 * the full-disk signal or reports the exception. NativeFiles calls back into that method, so the
 * two classes depend on each other.
 */
using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;

namespace Kernova.Utils.Files;

public static class FileSysConsts
{
    /// <summary>Extension of content archives.</summary>
    public const string ARCH_EXTENSION = ".7z";
}

/// <summary>The disk is full: the player is asked to free space.</summary>
/// <param name="onConsent">Runs when the player has read the notice.</param>
public sealed record DiskFullExceptionSignal(Action? onConsent);

/// <summary>
/// All access to files. Reads answer whether they worked and report why not; writes never throw, and a full disk raises
/// <see cref="DiskFullExceptionSignal"/>.
/// </summary>
public sealed class FileFacade(SignalBus signalBus, IFiles files) : Inst<FileFacade>
{
    /// <summary>
    /// These three are compared with the low 16 bits of an exception's HResult: the first two on
    /// Windows, the last on other systems.
    /// </summary>
    private const int ERROR_HANDLE_DISK_FULL = 39;
    private const int ERROR_DISK_FULL = 112;
    private const int UnixNoSpace = 28;

    private readonly SignalBus _signalBus = signalBus;
    private readonly IFiles _files = files;

    /// <summary>
    /// Tolerates a missing instance, unlike Files below, so it can be asked early in the start.
    /// </summary>
    public static bool IsReady => Instance?._files is not null;

    private static IFiles Files => Instance._files;

    public static bool CreateDirectorySafe(string dir, out Exception? exception) => Files.CreateDirectory(dir, out exception);

    /// <summary>
    /// Reports the failure itself; use the other overload to handle the exception in the caller. It
    /// relies on IFiles setting the exception whenever it returns false.
    /// </summary>
    public static bool CreateDirectorySafe(string dir)
    {
        if (CreateDirectorySafe(dir, out var exception))
            return true;
        HandleWriteToDiskException(exception!, dir);
        return false;
    }

    public static bool DeleteDirectoryRecursiveSafe(string path) => Files.DeleteDirectoryRecursiveSafe(path);

    /// <inheritdoc cref="IFiles.DeleteEmptyDirectoriesRecursive"/>
    public static bool DeleteEmptyDirectoriesRecursive(string startFolder) => Files.DeleteEmptyDirectoriesRecursive(startFolder);

    /// <inheritdoc cref="IFiles.GetFilesFromDirectory"/>
    public static FileInfo[] GetFilesFromDirectory(string path, string mask) => Files.GetFilesFromDirectory(path, mask);

    /// <param name="overwrite">For the files of the folder itself; those in subfolders are always overwritten.</param>
    public static void CopyDirectory(string source, string destination, bool overwrite)
    {
        // The order matters: the destination is created last, so a missing source leaves no empty
        // folder behind. Each of these cases ends the copy without an exception.
        if (string.IsNullOrEmpty(source) || string.IsNullOrEmpty(destination) || !Directory.Exists(source)
            || !CreateDirectorySafe(destination))
        {
            return;
        }
        foreach (string folder in Directory.GetDirectories(source))
            CopyDirectory(folder, Path.Combine(destination, Path.GetFileName(folder)), overwrite: true);
        foreach (string file in Directory.GetFiles(source))
        {
            string target = Path.Combine(destination, Path.GetFileName(file));
            // With overwrite off, an existing target is skipped here, because File.Copy would
            // throw on it.
            if (overwrite || !File.Exists(target))
                File.Copy(file, target, overwrite);
        }
    }

    /// <summary>With a separator at its end.</summary>
    public static string Directorify(string path) =>
        path.EndsWith(Path.DirectorySeparatorChar) ? path : path + Path.DirectorySeparatorChar;

    public static bool IsFileExists(string path) => Files.Exists(path);

    /// <param name="md5">In lower case.</param>
    public static bool IsFileMD5Equals(string path, string md5) => GetFileMD5(path) == md5;

    /// <summary>
    /// Hashes from the stream, so the file need not fit in memory. An exception on opening it, as
    /// for a missing file, reaches the caller.
    /// </summary>
    public static string GetFileMD5(string path)
    {
        using var stream = Files.OpenStream(path);
        return Convert.ToHexStringLower(MD5.HashData(stream));
    }

    /// <summary>
    /// An empty file counts as loaded and gives an empty array; only null means failure.
    /// </summary>
    public static bool LoadBytesFile(string path, [NotNullWhen(true)] out byte[]? bytes)
    {
        bool loaded = LoadBytesFile(path, out bytes, out string? error);
        Report(error);
        return loaded;
    }

    public static bool LoadBytesFile(string path, [NotNullWhen(true)] out byte[]? bytes, out string? error)
    {
        bytes = Files.LoadBytesFromFile(path, out error);
        return bytes is not null;
    }

    /// <summary>Without white space at both ends.</summary>
    public static bool LoadTextFile(string path, [NotNullWhen(true)] out string? text)
    {
        bool loaded = LoadTextFile(path, out text, out string? error);
        Report(error);
        return loaded;
    }

    /// <inheritdoc cref="LoadTextFile(string, out string?)"/>
    public static bool LoadTextFile(string path, [NotNullWhen(true)] out string? text, out string? error)
    {
        // A missing text stays null, while a file of nothing but white space becomes an empty
        // string and counts as loaded.
        text = Files.LoadTextFromFile(path, out error)?.Trim();
        return text is not null;
    }

    /// <inheritdoc cref="IFiles.LoadTextFromStream"/>
    public static string LoadTextFromStream(string path, long position, int length) => Files.LoadTextFromStream(path, position, length);

    /// <inheritdoc cref="IFiles.WriteBytesToFile"/>
    public static bool WriteAllBytesSafe(string path, byte[] bytes) => Files.WriteBytesToFile(path, bytes);

    /// <inheritdoc cref="IFiles.WriteTextToFile"/>
    public static bool WriteAllTextSafe(string path, string text) => Files.WriteTextToFile(path, text);

    /// <inheritdoc cref="IFiles.DeleteFilesByMask"/>
    public static void DeleteFilesByMask(string path, string mask) => Files.DeleteFilesByMask(path, mask);

    public static void Copy(string source, string destination) => Files.Copy(source, destination);

    /// <summary>False when there was nothing to delete, too.</summary>
    public static bool DeleteSafe(string path)
    {
        try
        {
            // The check comes first because IFiles.Delete answers true for a missing file, and
            // this method must answer false.
            return Files.Exists(path) && Files.Delete(path);
        }
        catch (Exception e)
        {
            BugTrack.NotifyException(e, typeof(FileFacade), $"Delete File Exception. File={path}");
            return false;
        }
    }

    /// <summary>What every failed write ends in: the notice of a full disk, or a report.</summary>
    public static void HandleWriteToDiskException(Exception exception, string path)
    {
        // On another thread the call queues itself and returns at once, so the notice or report
        // comes later than the failed write's return.
        if (!MainThread.IsCurrent)
            Loom.QueueOnMainThread(() => HandleWriteToDiskException(exception, path));
        else if (IsDiskFull(exception))
            DiskIsFullException(null);
        else
            BugTrack.NotifyException(exception, typeof(FileFacade), $"WriteToDisk Exception. File={path}");
    }

    public static bool IsDiskFull(Exception exception)
    {
        // Windows wraps the system error in a larger number: 0x80070070 masked with 0xFFFF leaves
        // 0x70, which is 112, a full disk.
        int code = exception.HResult & 0xFFFF;
        return OperatingSystem.IsWindows() ? code is ERROR_HANDLE_DISK_FULL or ERROR_DISK_FULL : code == UnixNoSpace;
    }

    /// <summary>
    /// A failed write passes null, as nothing waits for the player. CheckDiskSpaceCommand passes a
    /// delayed retry when no space is left, and its success when space is merely low.
    /// </summary>
    public static void DiskIsFullException(Action? acceptAction) =>
        Instance._signalBus.Fire(new DiskFullExceptionSignal(acceptAction));

    /// <inheritdoc cref="IFiles.Make7zArchiveExternal"/>
    public static void Make7zArchiveExternal(IEnumerable<string> files, string outputPath, string relativeWorkingDirectory) =>
        Files.Make7zArchiveExternal(files, outputPath, relativeWorkingDirectory);

    private static void Report(string? error)
    {
        // The loaders leave the error null on success, so they can call this without looking at
        // the result.
        if (!string.IsNullOrEmpty(error))
            BugTrack.NotifyError(BugData.Get(typeof(FileFacade)).Add(error));
    }
}
