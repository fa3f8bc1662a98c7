namespace Kernova.Saves;

/// <summary>Lets the whole save be replaced by another one.</summary>
public interface ISaveUpdater
{
    /// <summary>When the loaded save was written, in Unix seconds.</summary>
    int LoadedTimeStamp { get; }

    /// <summary>Checksum of the copy in the cloud that the save has gone on from. Null when it knows of none.</summary>
    int? KnownCopy { get; set; }

    bool Update(byte[]? bytes);

    /// <inheritdoc cref="ISaver.KeepOther"/>
    void KeepOther(byte[] bytes);
}

/// <summary>The save could not be written, for the first time since the last one that could.</summary>
public sealed record SaveFailedSignal;

/// <summary>Owns the entries of the save: loads all of them, writes what has changed.</summary>
public abstract class AbstractSaveFacade<TEntry, TInstance>(ISaver saver, FileSavePaths paths, ILogger logger, SignalBus signalBus)
    : Inst<TInstance>, ISaveUpdater, ISaveWriter
    where TEntry : IEntry
    where TInstance : AbstractSaveFacade<TEntry, TInstance>
{
    private const int SlowMilliseconds = 3;
    private readonly Queue<Action> _afterChanges = [];
    private int _changesInProgress;
    private bool _isSaveWanted;
    private bool _isFailureTold;

    public event Action? Saved;

    /// <summary>Changes that belong together were made: the player has got or paid something.</summary>
    public event Action? Booked;

    public int LoadedTimeStamp { get; private set; }

    public abstract int? KnownCopy { get; set; }

    /// <summary>By how much the clock was set back since the last game. What the save waits for must not take longer for it.</summary>
    public int SecondsSetBack => int.Max(0, LoadedTimeStamp - SynchronousDateTime.UtcNowTimeStamp);

    public FileSavePaths GetPaths => paths;

    public SaveInfo GetInfoSave => saver.GetInfo();

    protected OrderedDictionary<string, TEntry> EntriesMap { get; } = [];

    /// <summary>False when there is no save.</summary>
    public bool LoadSave()
    {
        SaveSessionInfo.IsFirstSession = false;
        return saver.Load();
    }

    public void CreateEmptySave()
    {
        LoadEntries();
        SaveSessionInfo.IsFirstSession = true;
    }

    public void ClearFirstSessionFlag() => SaveSessionInfo.IsFirstSession = false;

    public virtual void LoadEntries()
    {
        foreach (var entry in EntriesMap.Values)
            entry.Load();
        LoadedTimeStamp = GetLoadedTimeStamp();
        signalBus.Fire(new UserIdUpdatedSignal(GetUserId()));
        signalBus.Fire(new UserEmailUpdatedSignal(GetUserEmail()));
    }

    /// <summary>One entry that fails keeps no other from being saved.</summary>
    public void WriteEntries()
    {
        var meter = new TimeMeter("Write save");
        foreach (var entry in EntriesMap.Values)
        {
            try
            {
                entry.Write();
            }
            catch (Exception e)
            {
                BugTrack.NotifyException(e, entry.GetType(), $"Write save entry = {entry.GetName()}");
            }
        }
        long time = meter.getTime();
        if (time >= SlowMilliseconds)
            logger.Verbose($"Write save duration: {time} ms");
    }

    /// <summary>
    /// For changes that belong together, such as a price and what it buys: no save has only some of them. One that is
    /// asked for meanwhile follows when all are made.
    /// </summary>
    public T KeepTogether<T>(Func<T> makeChanges)
    {
        _changesInProgress++;
        try
        {
            return makeChanges();
        }
        finally
        {
            _changesInProgress--;
            if (_changesInProgress == 0)
            {
                if (_isSaveWanted)
                    Save();
                else
                    Booked?.Invoke();
            }
            while (_changesInProgress == 0 && _afterChanges.TryDequeue(out var action))
                EngineLog.Guard(action);
        }
    }

    /// <inheritdoc cref="KeepTogether{T}(Func{T})"/>
    public void KeepTogether(Action makeChanges) => KeepTogether(() =>
    {
        makeChanges();
        return true;
    });

    /// <summary>For what must find all of them: now, or when those of <see cref="KeepTogether{T}(Func{T})"/> are made and saved.</summary>
    public void AfterChanges(Action action)
    {
        if (_changesInProgress == 0)
            action();
        else
            _afterChanges.Enqueue(action);
    }

    public bool Save()
    {
        _isSaveWanted = _changesInProgress > 0;
        if (_isSaveWanted)
            return false;
        WriteEntries();
        // The time alone is no reason to write the file.
        if (saver.HasChanges)
            StampSave();
        if (!saver.Flush())
        {
            if (saver.IsFlushEnabled)
                TellFailure();
            return false;
        }
        _isFailureTold = false;
        Saved?.Invoke();
        return true;
    }

    public bool Flush() => saver.Flush();

    public bool Update(byte[]? bytes)
    {
        if (!saver.Update(bytes))
            return false;
        LoadEntries();
        return true;
    }

    public void KeepOther(byte[] bytes) => saver.KeepOther(bytes);

    /// <inheritdoc cref="ISaver.SetAside"/>
    public bool SetAside(SetAsideReason reason) => saver.SetAside(reason);

    public byte[]? GetPackedBytes() => saver.GetPackedBytes();

    public bool ExistsEntry(string name) => saver.Exists(name);

    public virtual void DeleteEntry(string name) => saver.Delete(name);

    /// <summary>A record of the save that has no entry of its own here.</summary>
    public T? GetEntry<T>(string name) where T : class => saver.Read<T>(name);

    /// <summary>Puts the time into the save that is about to be written.</summary>
    protected abstract void StampSave();

    protected abstract int GetLoadedTimeStamp();

    protected abstract string GetUserId();

    protected abstract string GetUserEmail();

    private void TellFailure()
    {
        if (_isFailureTold)
            return;
        _isFailureTold = true;
        signalBus.Fire(new SaveFailedSignal());
    }

    /// <returns>The entry that has the name: the first one registered.</returns>
    protected T AddEntry<T>(T entry) where T : TEntry
    {
        if (EntriesMap.TryAdd(entry.GetName(), entry))
            return entry;
        logger.Error("Entry with key =", entry.GetName(), "already exist!");
        return EntriesMap[entry.GetName()] is T first ? first : entry;
    }
}
