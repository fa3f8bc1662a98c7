/*
 * Carries out file work through System.IO and packs archives with SharpCompress. Failures take
 * different ways: Try logs or reports them and answers false, Load turns them into an error text,
 * writes pass them to FileFacade, and the plain methods let them through to the caller. Check
 * which way a method takes before relying on its result.
 */
using System.Text;
using SharpCompress.Common;
using SharpCompress.Writers;
using SharpCompress.Writers.SevenZip;

namespace Kernova.Utils.Files;

/// <summary>The computer's own file system.</summary>
public sealed class NativeFiles : IFiles
{
    /// <summary>
    /// Hands the exception back unreported, so that the caller can choose. A folder that exists
    /// already counts as success.
    /// </summary>
    public bool CreateDirectory(string dir, out Exception? exception)
    {
        try
        {
            Directory.CreateDirectory(dir);
            exception = null;
            return true;
        }
        catch (Exception e)
        {
            exception = e;
            return false;
        }
    }

    /// <summary>
    /// A missing folder gives false, just as a failure does, but without a log entry.
    /// </summary>
    public bool DeleteDirectoryRecursiveSafe(string path) => Try($"Delete Directory Exception. File={path}", () =>
    {
        if (!Directory.Exists(path))
            return false;
        Directory.Delete(path, recursive: true);
        return true;
    });

    public bool DeleteEmptyDirectoriesRecursive(string startFolder) => Try($"Delete empty folders Exception. StartFolder={startFolder}", () =>
    {
        if (!Directory.Exists(startFolder))
            return false;
        foreach (string folder in Directory.GetDirectories(startFolder))
        {
            // Goes down first, so a folder that held only empty folders is empty itself by the
            // time it is checked: with a/b/c and no files, c goes, then b, and the start folder a
            // stays. The nested call catches its own exceptions and its answer is ignored, so true
            // does not prove that each subfolder could be handled.
            DeleteEmptyDirectoriesRecursive(folder);
            if (!Directory.EnumerateFileSystemEntries(folder).Any())
                Directory.Delete(folder);
        }
        return true;
    });

    public FileInfo[] GetFilesFromDirectory(string path, string mask)
    {
        var folder = new DirectoryInfo(path);
        return folder.Exists ? folder.GetFiles(mask, SearchOption.AllDirectories) : [];
    }

    public bool Exists(string path) => File.Exists(path);

    public bool Delete(string? path)
    {
        if (path is null)
        {
            Log.Error(this, "Try delete on null path.");
            return false;
        }
        try
        {
            // File.Delete would throw if the parent folder were missing; with this check that case
            // also ends in true.
            if (File.Exists(path))
                File.Delete(path);
            return true;
        }
        catch (Exception e)
        {
            var report = BugData.Get(this).Add(e).Add($"Delete File Exception. File={path}").Add(BugTrackContextType.FileSystem);
            // Denied access and a vanished folder are reported as warnings, anything else as an
            // error.
            if (e is UnauthorizedAccessException or DirectoryNotFoundException)
                BugTrack.NotifyWarning(report);
            else
                BugTrack.NotifyError(report);
            return false;
        }
    }

    public void DeleteFilesByMask(string path, string mask)
    {
        // The first file that cannot be deleted throws and leaves the rest in place.
        foreach (string file in Directory.GetFiles(path, mask))
            File.Delete(file);
    }

    public Stream OpenStream(string path) => File.OpenRead(path);

    /// <summary>
    /// Null means only that the file is missing; a failed read throws, whereas the overload with an
    /// error catches it.
    /// </summary>
    public byte[]? LoadBytesFromFile(string path) => File.Exists(path) ? File.ReadAllBytes(path) : null;

    public byte[]? LoadBytesFromFile(string path, out string? error) =>
        Load(path, File.ReadAllBytes, $"file {path} is not found", out error);

    public string? LoadTextFromFile(string path)
    {
        string? text = LoadTextFromFile(path, out string? error);
        // Logs what the overload hands back, so a null result has already been explained in the
        // log.
        if (!string.IsNullOrEmpty(error))
            Log.Error(error);
        return text;
    }

    public string? LoadTextFromFile(string path, out string? error) =>
        Load(path, File.ReadAllText, $"file does not exist at {path}", out error);

    public string LoadTextFromStream(string path, long position, int length)
    {
        using var stream = OpenStream(path);
        stream.Position = position;
        var buffer = new byte[length];
        // Reads on until the buffer is full or the file ends. With 10 bytes in the file, position
        // 6 and length 8, four bytes are read and four stay zero. The length counts bytes, so a
        // UTF-8 character cut at either edge is not decoded properly.
        stream.ReadAtLeast(buffer, length, throwOnEndOfStream: false);
        return Encoding.UTF8.GetString(buffer);
    }

    public bool WriteBytesToFile(string path, byte[] bytes)
    {
        // The content goes to a neighbour file first and then replaces the target in one move; a
        // write that breaks off halfway has not touched the target.
        string side = path + "~";
        try
        {
            File.WriteAllBytes(side, bytes);
            File.Move(side, path, overwrite: true);
            return true;
        }
        catch (Exception e)
        {
            // Removes the partial neighbour. Delete catches its own exceptions, so the first
            // failure still reaches the handler.
            Delete(side);
            FileFacade.HandleWriteToDiskException(e, path);
            return false;
        }
    }

    /// <summary>
    /// GetBytes adds no byte order mark.
    /// </summary>
    public bool WriteTextToFile(string path, string text) => WriteBytesToFile(path, Encoding.UTF8.GetBytes(text));

    public void Copy(string source, string destination) => File.Copy(source, destination);

    public void Make7zArchiveExternal(IEnumerable<string> files, string outputPath, string relativeWorkingDirectory)
    {
        string root = Path.Combine(Environment.CurrentDirectory, relativeWorkingDirectory);
        // Runs through the files once for the log, and the loop below does so again; a lazy
        // sequence is therefore evaluated twice.
        Log.Info("7z pack from\n", root, "\nto\n", outputPath, "\nelements\n", string.Join('\n', files));
        using var stream = File.Create(outputPath);
        // Declared after the stream and so disposed before it, which lets the writer finish the
        // archive while the stream is still open.
        using var writer = new SevenZipWriter(stream, new SevenZipWriterOptions(CompressionType.LZMA2));
        foreach (string file in files)
            writer.Write(Path.GetRelativePath(root, Path.Combine(root, file)).Replace('\\', '/'), new FileInfo(Path.Combine(root, file)));
    }

    /// <summary>
    /// Content comes with a null error; a null result comes with the missing text or the
    /// exception's message. A file that vanishes between check and read ends in the catch.
    /// </summary>
    private static T? Load<T>(string path, Func<string, T> read, string missing, out string? error) where T : class
    {
        error = null;
        try
        {
            if (File.Exists(path))
                return read(path);
            error = missing;
        }
        catch (Exception e)
        {
            error = e.Message;
        }
        return null;
    }

    /// <summary>
    /// Denied access is only logged, while other exceptions are reported with the failure text.
    /// </summary>
    private bool Try(string failure, Func<bool> action)
    {
        try
        {
            return action();
        }
        catch (UnauthorizedAccessException e)
        {
            Log.Exception(e);
        }
        catch (Exception e)
        {
            BugTrack.NotifyException(e, typeof(NativeFiles), failure);
        }
        return false;
    }
}
