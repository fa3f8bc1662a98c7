namespace Kernova.Saves;

/// <summary>Writes the whole save.</summary>
public interface ISaveWriter
{
    /// <summary>Everything is on the disk.</summary>
    event Action? Saved;

    /// <returns>Whether everything is on the disk.</returns>
    bool Save();
}

/// <summary>
/// Keeps the save from the disk for a while, such as during a scene that is played whole or not at all. What must not
/// happen before the save is safe, such as confirming a purchase to the store, waits here.
/// </summary>
public sealed class SaveBehavior : Inst<SaveBehavior>
{
    private readonly ISaver _saver;
    private readonly ISaveWriter? _writer;
    private readonly List<Action> _waiting = [];
    private readonly HashSet<object> _holders = [];

    public SaveBehavior(ISaver saver, ISaveWriter? writer = null)
    {
        _saver = saver;
        _writer = writer;
        writer?.Saved += RunWaiting;
    }

    public bool IsFlushEnabled => _holders.Count == 0;

    /// <summary>What has been achieved until now is written first: a scene can take long, and the game may end in it.</summary>
    /// <param name="holder">Whoever needs it; several can at once, each until its own <see cref="EnableFlush"/>.</param>
    public void DisableFlush(object? holder = null)
    {
        if (IsFlushEnabled)
            SaveLoop.SaveTo(SaveFlags.Disk);
        _holders.Add(holder ?? this);
        _saver.DisableFlush();
    }

    /// <summary>What has happened meanwhile is saved soon. Waiting actions run once a save has succeeded: now, or whenever it does.</summary>
    public void EnableFlush(object? holder = null)
    {
        _holders.Remove(holder ?? this);
        if (!IsFlushEnabled)
            return;
        _saver.EnableFlush();
        if (_waiting.Count > 0)
            _writer?.Save();
        else
            SaveLoop.SaveSoon();
    }

    public void OnFlushEnabled(Action action)
    {
        if (IsFlushEnabled)
            action();
        else
            _waiting.Add(action);
    }

    private void RunWaiting()
    {
        Action[] actions = [.. _waiting];
        _waiting.Clear();
        foreach (var action in actions)
            EngineLog.Guard(action, static run => run());
    }
}
