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

    private static readonly TimeSpan BetweenAttempts = TimeSpan.FromMilliseconds(100);

    private readonly FileSavePaths _paths = paths;
    private readonly StreamPacker _packer = packer;
    private readonly IBufferCompressor _compressor = compressor;
    private readonly IBugTracker _bugTracker = bugTracker;
    private readonly ILogger _logger = logger;
    private readonly SaveContents _contents = new(packer, compressor);

    private bool _isMainDamaged;

    public Dictionary<string, byte[]>? Load()
    {
        if (_paths.DevPath is { } devPath)
            return Read(devPath)?.Entries;
        var main = Read(_paths.MainPath);
        if (main is { IsWhole: true })
        {
            CreateBackup(main);
            return main.Entries;
        }
        _isMainDamaged = main is not null;
        var written = ReadSpare(_paths.TmpPath);
        if (written is { IsWhole: true })
        {
            // The last write was interrupted just before its end.
            if (Try(_paths.MainPath, ReplaceMain))
                CreateBackup(written);
            return written.Entries;
        }
        var former = ReadSpare(_paths.FormerPath);
        var backup = ReadSpare(_paths.BackUpPath);
        if (backup is { IsWhole: false })
            Try(_paths.BackUpPath, () => File.Move(_paths.BackUpPath, _paths.DamagedPath));
        var entries = new Dictionary<string, byte[]>();
        foreach (var copy in new[] { main, written, former, backup })
        {
            foreach (var (name, data) in copy?.Entries ?? [])
                entries.TryAdd(name, data);
        }
        if (entries.Count > 0)
            return entries;
        _logger.Info("Save not found, start game from beginning");
        return null;
    }

    public bool Write(IReadOnlyDictionary<string, byte[]> entries)
    {
        bool written = Try(_paths.TmpPath, () => WriteFile(_paths.TmpPath, _packer.Pack(_contents.AddTo(entries))))
            && CheckFile(_paths.TmpPath)
            && Try(_paths.TmpPath, ReplaceMain);
        if (written && !CheckFile(_paths.MainPath))
        {
            Try(_paths.MainPath, () => File.Delete(_paths.MainPath));
            return false;
        }
        return written;
    }

    public bool SetAside(IReadOnlyDictionary<string, byte[]> entries, SetAsideReason reason)
    {
        string path = _paths.GetAsidePath(reason);
        if (Try(path, () => WriteFile(path, _packer.Pack(entries))))
            return true;
        FileFacade.DeleteSafe(path);
        return false;
    }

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
            _logger.Warning(e.Message);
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
            var entries = _packer.Unpack(bytes);
            string[] unreadable = [.. entries.Where(entry => !IsReadable(entry.Value)).Select(static entry => entry.Key)];
            if (entries.Count > 0 && unreadable.Length == 0 && _packer.Pack(entries).AsSpan().SequenceEqual(bytes) && _contents.TakeFrom(entries, bytes))
                return new Copy(entries, IsWhole: true, bytes);
            _bugTracker.NotifyError(BugData.Get(this).Add($"The save is damaged, path = {path}, unreadable: {string.Join(", ", unreadable)}"));
        }
        catch (Exception e)
        {
            _logger.Exception(e);
            _bugTracker.NotifyException(e, typeof(FileStorage), $"Load save path ={path}");
        }
        var salvaged = _packer.Salvage(bytes, IsReadable);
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

    private bool IsReadable(byte[] data) => _compressor.DecompressBuffer(data) is not null;

    private bool CheckFile(string path)
    {
        var file = new FileInfo(path);
        if (file is { Exists: true, Length: > 0 })
            return true;
        _bugTracker.NotifyError(BugData.Get(this).Add(file.Exists ? $"File is empty, path = {path}" : $"File doesn't exist, path = {path}"));
        return false;
    }

    private void CreateBackup(Copy copy) => Try(_paths.BackUpPath, () =>
    {
        string draft = _paths.BackUpPath + "~";
        WriteFile(draft, copy.Bytes);
        File.Move(draft, _paths.BackUpPath, overwrite: true);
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
        if (File.Exists(_paths.MainPath))
            File.Move(_paths.MainPath, _isMainDamaged ? _paths.DamagedPath : _paths.FormerPath, overwrite: true);
        _isMainDamaged = false;
        File.Move(_paths.TmpPath, _paths.MainPath);
    }

    /// <param name="IsWhole">Every entry can be read, and nothing else is in the file.</param>
    private sealed record Copy(Dictionary<string, byte[]> Entries, bool IsWhole, byte[] Bytes);
}
