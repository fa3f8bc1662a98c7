namespace dev.Core.Logger;

/// <summary>Keeps the messages of this run, or of one log file, and those of them that a filter lets pass.</summary>
public sealed class LogsProvider : IDisposable
{
    private readonly Dictionary<long, LogItem> _items = [];
    private readonly HashSet<LogItem> _foundItems = [];
    private List<LogItem> _filteredItems = [];
    private LogsSource _source;
    private bool _isDirty = true;

    public LogsProvider() => _source = SetSource(new LogsSourceDev(this));

    /// <summary>After each look at the source, also where nothing is new.</summary>
    public event Action? OnMessagesChanged;

    public string SourceName => _source.Name;

    public bool IsSourceDev => _source is LogsSourceDev;

    public int InfosCount { get; private set; }

    public int WarningsCount { get; private set; }

    public int ErrorsCount { get; private set; }

    public int OthersCount { get; private set; }

    public void SetSourceDev() => SetSource(new LogsSourceDev(this));

    /// <summary>The game has another log now: whoever shows the live one goes on with that.</summary>
    public void ResetSourceDev()
    {
        if (IsSourceDev)
            SetSourceDev();
    }

    /// <summary>Without such a file all stays as it is.</summary>
    public void SetSourceFile(string path)
    {
        if (File.Exists(path))
            SetSource(new LogsSourceFile(path));
    }

    /// <summary>Takes in what is new.</summary>
    public void RefreshMessages()
    {
        foreach (var message in _source.Messages)
        {
            if (_items.ContainsKey(message.Id))
                continue;
            var item = new LogItem(message);
            _items.Add(message.Id, item);
            Count(item);
            _isDirty = true;
        }
        OnMessagesChanged?.Invoke();
    }

    /// <summary>The live log itself is emptied, for all who read it.</summary>
    public void Clear()
    {
        Empty();
        _source.Clear();
    }

    /// <summary>The filter has changed.</summary>
    public void SetDirty() => _isDirty = true;

    public List<LogItem> GetItems(LogItemsFilter filter)
    {
        if (!_isDirty)
            return _filteredItems;
        _isDirty = false;
        _filteredItems = [.. _items.Values.Where(filter.IsMatches)];
        _foundItems.Clear();
        _foundItems.UnionWith(_filteredItems.Where(filter.IsSearched));
        return _filteredItems;
    }

    public bool IsSearched(LogItem item) => _foundItems.Contains(item);

    public void Dispose()
    {
        OnMessagesChanged = null;
        _source.Dispose();
    }

    private LogsSource SetSource(LogsSource source)
    {
        _source?.Dispose();
        _source = source;
        Empty();
        RefreshMessages();
        return source;
    }

    private void Empty()
    {
        _items.Clear();
        (InfosCount, WarningsCount, ErrorsCount, OthersCount) = (0, 0, 0, 0);
        _isDirty = true;
    }

    private void Count(LogItem item)
    {
        switch (item.Level)
        {
            case LogLevel.INFO:
                InfosCount++;
                break;
            case LogLevel.WARNING:
                WarningsCount++;
                break;
            case LogLevel.ERROR or LogLevel.EXCEPTION:
                ErrorsCount++;
                break;
            default:
                OthersCount++;
                break;
        }
    }
}

/// <summary>Where messages come from.</summary>
public abstract class LogsSource : IDisposable
{
    public abstract string Name { get; }

    public abstract IEnumerable<DevLogMessage> Messages { get; }

    public virtual void Clear() { }

    public virtual void Dispose() { }
}

/// <summary>What this run logs. Only games started with <c>--debug</c> keep it.</summary>
public sealed class LogsSourceDev : LogsSource
{
    private readonly LogsProvider _provider;
    private readonly IDevLogSource _logSource = Log.GetDevLogSource;

    /// <summary>1 while the main thread has been told already.</summary>
    private int _isTold;

    private bool _isDisposed;

    public LogsSourceDev(LogsProvider provider)
    {
        _provider = provider;
        _logSource.OnLogSended += TellMainThread;
    }

    public override string Name => "Log";

    public override IEnumerable<DevLogMessage> Messages => _logSource.GetMessages();

    public override void Clear() => _logSource.Clear();

    public override void Dispose()
    {
        _isDisposed = true;
        _logSource.OnLogSended -= TellMainThread;
    }

    /// <summary>Messages come on any thread, and often many in a frame.</summary>
    private void TellMainThread(string text)
    {
        if (Interlocked.Exchange(ref _isTold, 1) == 1)
            return;
        MainThread.Post(() =>
        {
            _isTold = 0;
            if (!_isDisposed)
                _provider.RefreshMessages();
        });
    }
}
