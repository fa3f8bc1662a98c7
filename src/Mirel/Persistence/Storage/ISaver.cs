namespace Kernova.Saves;

/// <summary>
/// The save as named records. What is written gathers in a transaction and reaches the disk with the next flush, all of
/// it or nothing. Failures are reported and not thrown.
/// </summary>
public interface ISaver
{
    /// <summary>A flush has something to write.</summary>
    bool HasChanges { get; }

    /// <summary>False when there is no save.</summary>
    /// <exception cref="IOException">There is one, but it cannot be opened.</exception>
    bool Load();

    /// <summary>Replaces the save by another one, as <see cref="GetPackedBytes"/> gives it. The former one is kept as a copy.</summary>
    bool Update(byte[]? bytes);

    /// <summary>Keeps another save that has to give way to this one, unless they are the same, as <see cref="GetPackedBytes"/> gives it.</summary>
    void KeepOther(byte[] bytes);

    /// <summary>Keeps a copy of the save, as it was loaded or last flushed, that no later save touches.</summary>
    bool SetAside(SetAsideReason reason);

    SaveInfo GetInfo();

    /// <summary>What has not been flushed yet does not count.</summary>
    bool Exists(string? name);

    /// <summary>Null when there is no such record, or it cannot be read.</summary>
    T? Read<T>(string name) where T : class;

    byte[]? ReadRaw(string name);

    byte[]? GetPackedBytes();

    /// <summary>A record that implements <see cref="IChangableData"/> counts as changed again if it never gets flushed.</summary>
    bool Write<T>(string name, T record) where T : class;

    void WriteRaw(string name, byte[]? bytes);

    /// <summary>At once, and what the transaction holds under this name too.</summary>
    void Delete(string name);

    void CleanAllCachedData();

    /// <summary>Takes the transaction into the save without writing to the disk.</summary>
    bool UpdateSavedData();

    /// <summary>True when everything written so far is on the disk.</summary>
    bool Flush();

    bool IsFlushEnabled { get; }

    void EnableFlush();

    void DisableFlush();

    /// <summary>Every file below the folder becomes an entry with its relative path as its name.</summary>
    void WriteAllFiles(string folder);
}
