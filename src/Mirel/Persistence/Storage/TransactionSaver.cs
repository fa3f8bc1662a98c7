/*
 * Holds the save in memory as compressed entries by name, in two layers: the saved entries, and a
 * transaction of writes waiting to join them. A flush merges the transaction into the saved
 * entries and hands the whole set to the storage. Reads, packed bytes and copies set aside see
 * just the saved layer, so a waiting write stays invisible until a flush or UpdateSavedData takes
 * it in. A failed encoding or compression, or null raw data, marks the transaction, and the next
 * enabled flush drops all of it while the saved entries stay.
 */
using System.Globalization;
using Kernova.Utils.Compress;
using Kernova.Utils.Files;
using Kernova.Utils.Serialize;

namespace Kernova.Saves;

public sealed class TransactionSaver(
    ISaveStorage saveStorage,
    IBufferCompressor compressor,
    IObjectSerializer serializator,
    IBugTracker bugTracker,
    ILogger logger,
    StreamPacker streamPacker) : ISaver
{
    private readonly Dictionary<string, byte[]> _transactionData = [];
    /// <summary>
    /// The objects behind waiting entries, needed only to mark them as changed again when their
    /// transaction is dropped.
    /// </summary>
    private readonly Dictionary<string, IChangableData> _transactionRecords = [];
    /// <summary>
    /// Names whose saved bytes gave no record; overwriting one of them first requires a copy of the
    /// save.
    /// </summary>
    private readonly HashSet<string> _unreadable = [];
    private Dictionary<string, byte[]> _savedData = [];
    /// <summary>
    /// False while the saved entries may differ from the file. It is false after a load too, so the
    /// first flush writes even without changes.
    /// </summary>
    private bool _isOnDisk;

    /// <summary>The next flush drops the transaction.</summary>
    public bool IsTransactionHasError { get; private set; }

    public bool IsFlushEnabled { get; private set; } = true;

    public bool HasChanges => !_isOnDisk || _transactionData.Any(entry => !IsSaved(entry.Key, entry.Value));

    public bool Load()
    {
        if (saveStorage.Load() is not { Count: > 0 } entries)
            return false;
        Replace(entries);
        return true;
    }

    public bool Update(byte[]? bytes)
    {
        try
        {
            // Null bytes throw here as well and end in the catch, with the present save untouched.
            var entries = streamPacker.Unpack(bytes!);
            if (entries.Count == 0 || entries.Values.Any(data => compressor.DecompressBuffer(data) is null))
                throw new InvalidDataException("The other save is empty or damaged");
            // The copy is made from the saved entries, so it must come before Replace; if it
            // fails, the update is given up.
            if (_savedData.Count > 0 && !SetAside(SetAsideReason.Replaced))
                return false;
            Replace(entries);
            return true;
        }
        catch (Exception e)
        {
            logger.Exception(e);
            bugTracker.NotifyException(e, typeof(TransactionSaver), $"Update save from byte[] is fail, len ={bytes?.Length.ToString(CultureInfo.InvariantCulture) ?? "null"}");
            return false;
        }
    }

    public void KeepOther(byte[] bytes)
    {
        try
        {
            var entries = streamPacker.Unpack(bytes);
            // Equal count and equal bytes under each name mean the same save, whatever the order
            // of entries.
            if (entries.Count != _savedData.Count || !entries.All(entry => IsSaved(entry.Key, entry.Value)))
                saveStorage.SetAside(entries, SetAsideReason.Replaced);
        }
        catch (StreamPacker.PackException e)
        {
            logger.Warning("The other save can't be read:", e.Message);
        }
    }

    public bool SetAside(SetAsideReason reason) => saveStorage.SetAside(_savedData, reason);

    public SaveInfo GetInfo() => SaveInfo.Get(_savedData);

    public bool Exists(string? name) => name is not null && _savedData.ContainsKey(name);

    public T? Read<T>(string name) where T : class
    {
        var record = ReadRaw(name) is { } bytes ? serializator.Decode<T>(bytes) : null;
        // A missing name is not marked, as there are no old bytes to lose.
        if (record is null && Exists(name))
            _unreadable.Add(name);
        return record;
    }

    public byte[]? ReadRaw(string name)
    {
        try
        {
            // A missing name is reported to the bug tracker like damage, so ask Exists first where
            // absence is normal.
            if (!_savedData.TryGetValue(name, out var stored))
                throw new FileNotFoundException($"File not found, name = {name}");
            return compressor.DecompressBuffer(stored)
                ?? throw new InvalidDataException($"Decompress buffer error! buffer size ={stored.Length}");
        }
        catch (Exception e)
        {
            bugTracker.NotifyException(e, typeof(TransactionSaver), $"Error reading save name = {name}");
            return null;
        }
    }

    public byte[]? GetPackedBytes()
    {
        try
        {
            return streamPacker.Pack(_savedData);
        }
        catch (Exception e)
        {
            logger.Exception(e);
            return null;
        }
    }

    public bool Write<T>(string name, T record) where T : class
    {
        if (string.IsNullOrEmpty(name))
        {
            logger.Error("Try write save with null or empty name!");
            return false;
        }
        if (IsTransactionHasError)
        {
            logger.Error("Current save transaction already fail, skip action");
            return false;
        }
        if (serializator.Encode(record) is not { Length: > 0 } bytes)
        {
            Fail($"Save after serialize is null or empty!  filename = {name}");
            return false;
        }
        if (!TryPut(name, bytes))
            return false;
        // Reached only once the bytes are in the transaction, so a refused record is not tracked.
        if (record is IChangableData changable)
            _transactionRecords[name] = changable;
        return true;
    }

    public void WriteRaw(string name, byte[]? bytes)
    {
        if (bytes is null)
            Fail($"Try write raw null data!  filename = {name}");
        else
            TryPut(name, bytes);
    }

    public void Delete(string name)
    {
        _transactionRecords.Remove(name);
        bool isWaiting = _transactionData.Remove(name);
        bool isSaved = _savedData.Remove(name);
        // Removing a saved entry makes the file outdated until the next flush; removing one that
        // was only waiting does not.
        _isOnDisk &= !isSaved;
        if (isSaved || isWaiting)
            logger.Info("SaveEntry: deleting", name);
        else
            logger.Warning("SaveEntry: not found entry for delete, name =", name);
    }

    public void CleanAllCachedData() => Replace([]);

    public bool UpdateSavedData()
    {
        foreach (var (name, data) in _transactionData)
        {
            // Equal bytes leave _isOnDisk alone, so writing an unchanged record again causes no
            // disk write.
            if (IsSaved(name, data))
                continue;
            _savedData[name] = data;
            _isOnDisk = false;
        }
        ClearTransaction();
        return true;
    }

    public bool Flush()
    {
        // The transaction stays as it is and goes on gathering until flushing is enabled.
        if (!IsFlushEnabled)
            return false;
        if (IsTransactionHasError)
        {
            // Must run before ClearTransaction, which empties this list.
            foreach (var record in _transactionRecords.Values)
                record.IsChanged = true;
            ClearTransaction();
            logger.Warning("SaveEntry: Flush aborted because transaction has error!");
            return false;
        }
        if (_transactionData.Count > 0)
            logger.Verbose("SaveEntry: flush entries", string.Join(", ", _transactionData.Keys));
        // The order matters: the copy of unreadable entries has to be taken before the merge
        // overwrites them. If the storage then fails, the merged entries stay in memory and
        // _isOnDisk stays false, so the next flush tries again even with an empty transaction. If
        // the file is already up to date, this returns true without writing.
        return KeepUnreadable() && UpdateSavedData() && (_isOnDisk = _isOnDisk || saveStorage.Write(_savedData));
    }

    public void EnableFlush() => IsFlushEnabled = true;

    public void DisableFlush() => IsFlushEnabled = false;

    public void WriteAllFiles(string folder)
    {
        // Names are relative with forward slashes: data\a\b.sav below data becomes a/b.sav. Empty
        // files are logged and skipped without failing the transaction.
        foreach (var file in FileFacade.GetFilesFromDirectory(folder, "*"))
        {
            if (file.Length == 0)
                logger.Error("Loaded file has 0 bytes size. filePath =", file.FullName);
            else if (FileFacade.LoadBytesFile(file.FullName, out var bytes))
                WriteRaw(Path.GetRelativePath(folder, file.FullName).Replace('\\', '/'), bytes);
        }
    }

    private bool IsSaved(string name, byte[] data) => _savedData.TryGetValue(name, out var saved) && saved.AsSpan().SequenceEqual(data);

    /// <summary>A record too large for the file is refused alone: what was saved of it before stays.</summary>
    private bool TryPut(string name, byte[] bytes)
    {
        if (compressor.CompressBuffer(bytes) is not { } compressed)
        {
            Fail($"Buffer after compress is null!  filename = {name}");
            return false;
        }
        // StreamPacker throws on an entry above this limit, which would stop the whole save from
        // being written. With the default limit, 150000 bytes pass and 150001 are refused; Report
        // instead of Fail lets the other records go on.
        if (compressed.Length > streamPacker.MaxEntrySize)
        {
            Report($"Entry {name} is not saved: Size ={compressed.Length} more then max value = {streamPacker.MaxEntrySize}");
            return false;
        }
        _transactionData[name] = compressed;
        return true;
    }

    /// <summary>Before a record that could not be read is written anew, the save is copied as it is.</summary>
    private bool KeepUnreadable()
    {
        if (!_unreadable.Overlaps(_transactionData.Keys))
            return true;
        if (!SetAside(SetAsideReason.Damaged))
            return false;
        // The copy holds the whole save, so the other marked names are covered by it too.
        _unreadable.Clear();
        return true;
    }

    /// <summary>
    /// Takes over the dictionary itself, which later merges and deletes change in place, and drops
    /// whatever was waiting.
    /// </summary>
    private void Replace(Dictionary<string, byte[]> entries)
    {
        _savedData = entries;
        _isOnDisk = false;
        _unreadable.Clear();
        ClearTransaction();
    }

    private void ClearTransaction()
    {
        _transactionData.Clear();
        _transactionRecords.Clear();
        // From here on Write accepts records again after a failure.
        IsTransactionHasError = false;
    }

    private void Fail(string message)
    {
        IsTransactionHasError = true;
        Report(message);
    }

    private void Report(string message) => bugTracker.NotifyError(BugData.Get(this).Add(message));
}
