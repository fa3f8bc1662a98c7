using Kernova.Logger;
using Kernova.Utils.Files;

namespace Kernova.Saves;

/// <summary>
/// One file. The next save is written whole beside the last one before it takes its place, so that at every moment one
/// of them can be read. A file that cannot be read is never overwritten but kept under another name.
/// </summary>
public sealed class FileStorage(FileSavePaths paths, StreamPacker packer, IBugTracker bugTracker, ILogger logger) : ISaveStorage
{
    private readonly FileSavePaths _paths = paths;
    private readonly StreamPacker _packer = packer;
    private readonly IBugTracker _bugTracker = bugTracker;
    private readonly ILogger _logger = logger;

    private bool _isMainDamaged;

    public Dictionary<string, byte[]>? Load()
    {
        string path = _paths.DevPath ?? _paths.MainPath;
        if (TryLoad(path) is { } save)
        {
            CreateBackup();
            return save;
        }
        if (path == _paths.MainPath)
        {
            _isMainDamaged = File.Exists(path);
            // The last write was interrupted just before its end.
            if (TryLoad(_paths.TmpPath) is { } written)
            {
                if (Try(path, ReplaceMain))
                    CreateBackup();
                return written;
            }
        }
        if (TryLoad(_paths.BackUpPath) is { } backup)
            return backup;
        if (File.Exists(_paths.BackUpPath))
            Try(_paths.BackUpPath, () => File.Move(_paths.BackUpPath, _paths.DamagedPath));
        _logger.Info("Save not found, start game from beginning");
        return null;
    }

    public bool Write(IReadOnlyDictionary<string, byte[]> entries)
    {
        bool written = Try(_paths.TmpPath, () => WriteFile(_paths.TmpPath, entries))
            && CheckFile(_paths.TmpPath)
            && Try(_paths.TmpPath, ReplaceMain);
        if (written && !CheckFile(_paths.MainPath))
        {
            Try(_paths.MainPath, () => File.Delete(_paths.MainPath));
            return false;
        }
        return written;
    }

    public bool SetAside(IReadOnlyDictionary<string, byte[]> entries)
    {
        string path = _paths.DamagedPath;
        if (Try(path, () => WriteFile(path, entries)))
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

    private Dictionary<string, byte[]>? TryLoad(string path)
    {
        if (!File.Exists(path))
            return null;
        CheckFile(path);
        try
        {
            return _packer.Unpack(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.None));
        }
        catch (Exception e)
        {
            _logger.Exception(e);
            _bugTracker.NotifyException(e, typeof(FileStorage), $"Load save path ={path}");
            return null;
        }
    }

    private bool CheckFile(string path)
    {
        var file = new FileInfo(path);
        if (file is { Exists: true, Length: > 0 })
            return true;
        _bugTracker.NotifyError(BugData.Get(this).Add(file.Exists ? $"File is empty, path = {path}" : $"File doesn't exist, path = {path}"));
        return false;
    }

    private void CreateBackup()
    {
        if (!File.Exists(_paths.MainPath))
            return;
        Try(_paths.BackUpPath, () =>
        {
            string draft = _paths.BackUpPath + "~";
            File.Copy(_paths.MainPath, draft, overwrite: true);
            File.Move(draft, _paths.BackUpPath, overwrite: true);
        });
    }

    private void WriteFile(string path, IReadOnlyDictionary<string, byte[]> entries)
    {
        byte[] bytes = _packer.Pack(entries);
        using var file = File.OpenHandle(path, FileMode.Create, FileAccess.Write, FileShare.None);
        RandomAccess.Write(file, bytes, 0);
        // Without this a power cut could leave an empty file in the place of a good one.
        RandomAccess.FlushToDisk(file);
    }

    private void ReplaceMain()
    {
        if (_isMainDamaged)
            File.Move(_paths.MainPath, _paths.DamagedPath);
        else
            File.Delete(_paths.MainPath);
        _isMainDamaged = false;
        File.Move(_paths.TmpPath, _paths.MainPath);
    }
}
