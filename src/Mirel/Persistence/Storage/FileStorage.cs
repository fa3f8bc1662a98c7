using Kernova.Utils.Compress;
using Kernova.Utils.Files;

namespace Kernova.Saves;

/// <summary>
/// One file. The next save is written whole beside the last one before it takes its place, so that at every moment one
/// of them can be read. What is damaged in it comes from the other copies, and the damaged file is kept under another name.
/// </summary>
public sealed class FileStorage(
    FileSavePaths paths, StreamPacker packer, IBufferCompressor compressor, IBugTracker bugTracker, ILogger logger) : ISaveStorage
{
    private const int MostAttempts = 10;

    /// <summary>Each change between two devices leaves one.</summary>
    private const int MostReplaced = 20;

    private static readonly TimeSpan BetweenAttempts = TimeSpan.FromMilliseconds(100);
    private readonly SaveContents _contents = new(packer, compressor);

    private bool _isMainDamaged;

    public Dictionary<string, byte[]>? Load()
    {
        if (paths.DevPath is { } devPath)
            return Read(devPath)?.Entries;
        var main = Read(paths.MainPath);
        if (main is { IsWhole: true })
        {
            CreateBackup(main);
            return main.Entries;
        }
        _isMainDamaged = main is not null;
        var written = ReadSpare(paths.TmpPath);
        if (written is { IsWhole: true })
        {
            // The last write was interrupted just before its end.
            if (Try(paths.MainPath, ReplaceMain))
                CreateBackup(written);
            return written.Entries;
        }
        var former = ReadSpare(paths.FormerPath);
        var backup = ReadSpare(paths.BackUpPath);
        if (backup is { IsWhole: false })
            Try(paths.BackUpPath, () => File.Move(paths.BackUpPath, paths.DamagedPath));
        var entries = new Dictionary<string, byte[]>();
        foreach (var copy in new[] { main, written, former, backup })
        {
            foreach (var (name, data) in copy?.Entries ?? [])
                entries.TryAdd(name, data);
        }
        if (entries.Count > 0)
            return entries;
        logger.Info("Save not found, start game from beginning");
        return null;
    }

    public bool Write(IReadOnlyDictionary<string, byte[]> entries)
    {
        bool written = Try(paths.TmpPath, () => WriteFile(paths.TmpPath, packer.Pack(_contents.AddTo(entries))))
            && CheckFile(paths.TmpPath)
            && Try(paths.TmpPath, ReplaceMain);
        if (written && !CheckFile(paths.MainPath))
        {
            Try(paths.MainPath, () => File.Delete(paths.MainPath));
            return false;
        }
        return written;
    }

    public bool SetAside(IReadOnlyDictionary<string, byte[]> entries, SetAsideReason reason)
    {
        string path = paths.GetAsidePath(reason);
        if (!Try(path, () => WriteFile(path, packer.Pack(entries))))
        {
            FileFacade.DeleteSafe(path);
            return false;
        }
        if (reason == SetAsideReason.Replaced)
            ForgetOldReplaced(path);
        return true;
    }

    /// <param name="newest">Whatever the clock says.</param>
    private void ForgetOldReplaced(string newest) => Try(paths.MainPath, () =>
    {
        foreach (var old in paths.GetAsideFiles(SetAsideReason.Replaced).Where(file => file.FullName != newest).Skip(MostReplaced - 1))
            FileFacade.DeleteSafe(old.FullName);
    });

    private static bool Try(string path, Action write)
    {
        try
        {
            write();
            return true;
        }
        catch (Exception e)
        {
            FileFacade.HandleWriteToDiskException(e, path);
            return false;
        }
    }

    /// <summary>The game can start without the other copies.</summary>
    private Copy? ReadSpare(string path)
    {
        try
        {
            return Read(path);
        }
        catch (IOException e)
        {
            logger.Warning(e.Message);
            return null;
        }
    }

    /// <summary>Null without a file. Of a damaged one, the entries that can still be read.</summary>
    private Copy? Read(string path)
    {
        if (!File.Exists(path))
            return null;
        CheckFile(path);
        byte[] bytes = ReadFile(path);
        try
        {
            var entries = packer.Unpack(bytes);
            string[] unreadable = [.. entries.Where(entry => !IsReadable(entry.Value)).Select(static entry => entry.Key)];
            if (entries.Count > 0 && unreadable.Length == 0 && packer.Pack(entries).AsSpan().SequenceEqual(bytes) && _contents.TakeFrom(entries, bytes))
                return new Copy(entries, IsWhole: true, bytes);
            bugTracker.NotifyError(BugData.Get(this).Add($"The save is damaged, path = {path}, unreadable: {string.Join(", ", unreadable)}"));
        }
        catch (Exception e)
        {
            logger.Exception(e);
            bugTracker.NotifyException(e, typeof(FileStorage), $"Load save path ={path}");
        }
        var salvaged = packer.Salvage(bytes, IsReadable);
        _contents.TakeFrom(salvaged, bytes);
        return new Copy(salvaged, IsWhole: false, bytes);
    }

    /// <summary>Others may have the file open, such as a program that copies or checks it; they need a moment.</summary>
    private static byte[] ReadFile(string path)
    {
        for (int attempt = 1; ; attempt++)
        {
            try
            {
                using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
                byte[] bytes = new byte[file.Length];
                file.ReadExactly(bytes);
                return bytes;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                if (attempt == MostAttempts)
                    throw new IOException($"The save cannot be opened: {e.Message}", e);
                Thread.Sleep(BetweenAttempts);
            }
        }
    }

    private bool IsReadable(byte[] data) => compressor.DecompressBuffer(data) is not null;

    private bool CheckFile(string path)
    {
        var file = new FileInfo(path);
        if (file is { Exists: true, Length: > 0 })
            return true;
        bugTracker.NotifyError(BugData.Get(this).Add(file.Exists ? $"File is empty, path = {path}" : $"File doesn't exist, path = {path}"));
        return false;
    }

    private void CreateBackup(Copy copy) => Try(paths.BackUpPath, () =>
    {
        string draft = paths.BackUpPath + "~";
        WriteFile(draft, copy.Bytes);
        File.Move(draft, paths.BackUpPath, overwrite: true);
    });

    private static void WriteFile(string path, byte[] bytes)
    {
        using var file = File.OpenHandle(path, FileMode.Create, FileAccess.Write, FileShare.None);
        RandomAccess.Write(file, bytes, 0);
        // Without this a power cut could leave an empty file in the place of a good one.
        RandomAccess.FlushToDisk(file);
    }

    private void ReplaceMain()
    {
        if (File.Exists(paths.MainPath))
            File.Move(paths.MainPath, _isMainDamaged ? paths.DamagedPath : paths.FormerPath, overwrite: true);
        _isMainDamaged = false;
        File.Move(paths.TmpPath, paths.MainPath);
    }

    /// <param name="IsWhole">Every entry can be read, and nothing else is in the file.</param>
    private sealed record Copy(Dictionary<string, byte[]> Entries, bool IsWhole, byte[] Bytes);
}
