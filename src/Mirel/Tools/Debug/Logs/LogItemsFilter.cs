namespace dev.Core.Logger;

/// <summary>Which messages the log window shows.</summary>
public sealed class LogItemsFilter
{
    public bool ShowVerbose { get; set; } = true;

    public bool ShowInfo { get; set; } = true;

    public bool ShowWarnings { get; set; } = true;

    public bool ShowErrors { get; set; } = true;

    /// <summary>All have to let a message pass.</summary>
    public List<MessageFilter> ContentFilters { get; } = [];

    public bool IsMatches(LogItem item) => item.Level switch
    {
        LogLevel.VERBOSE => ShowVerbose,
        LogLevel.INFO => ShowInfo,
        LogLevel.WARNING => ShowWarnings,
        LogLevel.ERROR or LogLevel.EXCEPTION => ShowErrors,
        _ => true,
    } && ContentFilters.TrueForAll(filter => filter.IsMatches(item));

    /// <summary>One of the searches finds it.</summary>
    public bool IsSearched(LogItem item) => ContentFilters.Exists(filter => filter.IsSearched(item));
}
