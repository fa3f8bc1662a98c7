namespace dev.Core.Logger;

/// <summary>Hides what it doesn't name, or only marks what it names.</summary>
public sealed class MessageFilter
{
    private string[]? _compareValues;

    public bool IsActive { get; set; } = true;

    /// <summary>It marks, and hides nothing.</summary>
    public bool IsSearch { get; set; }

    public MessageFilterType Type { get; set; }

    /// <summary>What it names is hidden.</summary>
    public bool Invert { get; set; }

    /// <summary>Meant for all callers, not only the one that has sent the message.</summary>
    public bool AllStack { get; set; }

    /// <summary>It looks at callers at all.</summary>
    public bool CanUseAllStack => Type is MessageFilterType.ByNsClass or MessageFilterType.ByClass or MessageFilterType.ByMethod;

    /// <summary>The whole has to be equal, not a part.</summary>
    public bool IdemIdentity { get; set; }

    /// <summary>One of several values, with commas between them.</summary>
    public string Value
    {
        get;
        set
        {
            field = value;
            _compareValues = null;
        }
    } = "";

    public List<LogSegment> Segments { get; private init; } = [];

    /// <summary>What it looks for, for people.</summary>
    public string Words => Type == MessageFilterType.BySegment ? string.Join(' ', Segments) : Value.Trim();

    public MessageFilter Clone() => new()
    {
        IsActive = IsActive,
        IsSearch = IsSearch,
        Type = Type,
        Invert = Invert,
        AllStack = AllStack,
        IdemIdentity = IdemIdentity,
        Value = Value,
        Segments = [.. Segments],
    };

    public void SwitchSegment(LogSegment segment)
    {
        if (!Segments.Remove(segment))
            Segments.Add(segment);
    }

    public bool IsMatches(LogItem item) =>
        !IsActive || IsSearch || (Type == MessageFilterType.BySegment ? Segments.Contains(item.Segment) : CheckValues(item) != Invert);

    public bool IsSearched(LogItem item) => IsSearch && (Type == MessageFilterType.BySegment ? Segments.Contains(item.Segment) : CheckValues(item));

    private bool CheckValues(LogItem item)
    {
        _compareValues ??= Value.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        string? subject = Type switch
        {
            MessageFilterType.ByMessage => item.GetMessage(isFormatted: false),
            MessageFilterType.ByNsClass => item.FirstVisibleFrame?.ClassName,
            MessageFilterType.ByClass => item.FirstVisibleFrame?.ClassShortName,
            MessageFilterType.ByMethod => item.FirstVisibleFrame?.MethodName,
            _ => null,
        };
        return subject is not null
            && Array.Exists(_compareValues, value => IdemIdentity ? subject == value : subject.Contains(value, StringComparison.Ordinal));
    }
}

public enum MessageFilterType
{
    BySegment = 0,
    ByMessage = 1,

    /// <summary>The class that has sent it, with its namespace.</summary>
    ByNsClass = 2,
    ByClass = 3,
    ByMethod = 4,
}

/// <summary>Filters to come back to. Later changes of those given don't reach it.</summary>
public sealed class MessageFiltersSet(string name, IEnumerable<MessageFilter> filters)
{
    private readonly List<MessageFilter> _filters = [.. filters.Select(static filter => filter.Clone())];

    public string Name => name;

    public List<MessageFilter> Filters => [.. _filters.Select(static filter => filter.Clone())];
}
