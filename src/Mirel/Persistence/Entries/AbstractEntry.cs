namespace Kernova.Saves;

/// <summary>One named record of the save.</summary>
public interface IEntry
{
    string GetName();

    void Load();

    /// <returns>Whether there was anything to write, and it was taken.</returns>
    bool Write();
}

public sealed class EntryException(string message) : Exception(message);

public abstract class AbstractEntry<TData>(ISaver saver) : IEntry where TData : class, IChangableData, new()
{
    protected readonly ISaver _saver = saver;

    private TData? _data;

    public TData Data => _data ?? throw new EntryException($"{GetType().Name} initialization error. Must call Load method at first.");

    public bool Exists => _saver.Exists(GetName());

    protected bool IsLoaded => _data is not null;

    public abstract string GetName();

    /// <summary>A record that is missing in the save, or cannot be read, starts empty.</summary>
    public virtual void Load() => _data = (Exists ? _saver.Read<TData>(GetName()) : null) ?? new TData();

    public void LoadFrom(TData record) => _data = record;

    public virtual bool Write()
    {
        if (!Data.IsChanged || !_saver.Write(GetName(), Data))
            return false;
        Data.IsChanged = false;
        return true;
    }

    public void SetChanged() => Data.IsChanged = true;
}
