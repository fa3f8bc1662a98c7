namespace ReporterConsole;

/// <summary>
/// The log console inside the running game. It takes in what anybody logs on any thread, also while it doesn't show;
/// <see cref="ReporterView"/> draws it. Whoever may use it opens it by a circle, drawn with one finger or the mouse.
/// </summary>
public sealed partial class Reporter : Component
{
    private const float Megabyte = 1024 * 1024;
    private const int MostSamples = 216_000;

    /// <summary>Room that a reference takes.</summary>
    private static readonly int PointerSize = nint.Size;

    private readonly List<LogEntry> _logs = [];
    private readonly List<LogEntry> _collapsedLogs = [];
    private readonly List<LogEntry> _currentLog = [];
    private readonly Dictionary<(string Condition, string Stacktrace), LogEntry> _logsDic = [];

    /// <summary>One copy of each text.</summary>
    private readonly Dictionary<string, string> _cachedString = [];

    private readonly List<Sample> _samples = new(MostSamples);
    private readonly Lock _threadedLogsLock = new();
    private List<LogEntry> _threadedLogs = [];
    private List<LogEntry> _draining = [];

    /// <summary>In megabytes. Whatever goes beyond it empties the console.</summary>
    [Authored] private float _maxSize = 20;

    private int _frames;
    private double? _lastUpdate;

    /// <summary>Places in the order in which they were first seen.</summary>
    public static List<string> KnownLocations { get; } = [];

    /// <summary>What the list shows.</summary>
    public IReadOnlyList<LogEntry> CurrentLog => _currentLog;

    public IReadOnlyList<LogEntry> Logs => _logs;

    public LogEntry? SelectedLog { get; set; }

    public LogCounts Counts { get; private set; }

    /// <summary>Equal messages count once.</summary>
    public LogCounts CollapsedCounts { get; private set; }

    /// <summary>In megabytes.</summary>
    public float LogsMemUsage { get; private set; }

    public float SampleMemUsage { get; private set; }

    public float TotalMemUsage => LogsMemUsage + SampleMemUsage;

    public float GcTotalMemory { get; private set; }

    public float Fps { get; private set; }

    public string FpsText { get; private set; } = "0.00";

    public Sample SampleOf(LogEntry entry) => _samples[entry.SampleId];

    /// <summary>Called on whichever thread has logged.</summary>
    public void CaptureLogThread(Engine.LogEntry message)
    {
        var entry = new LogEntry(message.Kind, message.Text, message.Stack, 0);
        lock (_threadedLogsLock)
            _threadedLogs.Add(entry);
    }

    public void AddLog(string condition, string stacktrace, LogKind type)
    {
        int extra = Intern(ref condition) + Intern(ref stacktrace);
        AddSample();
        var entry = new LogEntry(type, condition, stacktrace, _samples.Count - 1);
        LogsMemUsage += (extra + entry.GetMemoryUsage()) / Megabyte;
        if (_maxSize < TotalMemUsage)
        {
            Clear();
            return;
        }
        bool isNew = _logsDic.TryAdd((condition, stacktrace), entry);
        if (isNew)
        {
            _collapsedLogs.Add(entry);
            CollapsedCounts = CollapsedCounts.With(entry);
        }
        else
        {
            _logsDic[(condition, stacktrace)].Count++;
        }
        Counts = Counts.With(entry);
        _logs.Add(entry);
        if ((isNew || !Settings.Collapse) && IsShown(entry))
        {
            _currentLog.Add(entry);
            FollowEnd();
        }
    }

    public void Clear()
    {
        _logs.Clear();
        _collapsedLogs.Clear();
        _currentLog.Clear();
        _logsDic.Clear();
        _cachedString.Clear();
        _samples.Clear();
        (Counts, CollapsedCounts, SelectedLog) = (default, default, null);
        (LogsMemUsage, SampleMemUsage) = (0, 0);
        GC.Collect();
    }

    /// <summary>Builds the list anew, with the selected message as its first row.</summary>
    public void CalculateCurrentLog()
    {
        _currentLog.Clear();
        foreach (var entry in Settings.Collapse ? _collapsedLogs : _logs)
        {
            if (IsShown(entry))
                _currentLog.Add(entry);
        }
        if (SelectedLog is not { } selected)
            return;
        int place = _currentLog.IndexOf(selected);
        // The first of several equal ones stands for all.
        if (place < 0 && _logsDic.GetValueOrDefault((selected.Condition, selected.Stacktrace)) is { } first)
            place = _currentLog.IndexOf(first);
        if (place >= 0)
            ScrollTo(place);
    }

    private bool IsShown(LogEntry entry) => ShowLog(entry.LogType) && ContainsFilterText(entry.Condition);

    private bool ShowLog(LogKind type) => type switch
    {
        LogKind.Warning => Settings.ShowWarnings,
        LogKind.Info => Settings.ShowInfos,
        _ => Settings.ShowErrors,
    };

    private bool ContainsFilterText(string text) =>
        string.IsNullOrEmpty(Settings.FilterText) || text.Contains(Settings.FilterText, StringComparison.OrdinalIgnoreCase);

    private void AddSample()
    {
        string location = ObjectScene.GetCurrentLocationName();
        int number = KnownLocations.IndexOf(location);
        if (number < 0)
        {
            number = KnownLocations.Count;
            KnownLocations.Add(location);
        }
        _samples.Add(new Sample((float)Time.RealNow, number, GcTotalMemory, Fps));
        SampleMemUsage = Sample.MemSize * _samples.Count / Megabyte;
    }

    /// <returns>Bytes that the text takes, where it is new.</returns>
    private int Intern(ref string text)
    {
        if (_cachedString.TryGetValue(text, out string? known))
        {
            text = known;
            return 0;
        }
        _cachedString[text] = text;
        return 2 * text.Length + PointerSize;
    }

    /// <summary>What is logged meanwhile waits for the next frame, so that this always comes to an end.</summary>
    private void Drain()
    {
        lock (_threadedLogsLock)
            (_threadedLogs, _draining) = (_draining, _threadedLogs);
        foreach (var entry in _draining)
            AddLog(entry.Condition, entry.Stacktrace, entry.LogType);
        _draining.Clear();
    }

    private void MeasureFrames()
    {
        const double UpdateInterval = 0.25;
        const int RequiredFrames = 10;
        if (_lastUpdate is not { } last)
        {
            _lastUpdate = Time.RealNow;
            return;
        }
        _frames++;
        double elapsed = Time.RealNow - last;
        if (elapsed <= UpdateInterval || _frames <= RequiredFrames)
            return;
        Fps = (float)(_frames / elapsed);
        FpsText = $"{Fps:0.00}";
        (_lastUpdate, _frames) = (Time.RealNow, 0);
    }
}

/// <summary>Messages of each kind.</summary>
public readonly record struct LogCounts(int Infos, int Warnings, int Errors)
{
    public LogCounts With(LogEntry entry) => entry.LogType switch
    {
        LogKind.Info => this with { Infos = Infos + 1 },
        LogKind.Warning => this with { Warnings = Warnings + 1 },
        _ => this with { Errors = Errors + 1 },
    };
}
