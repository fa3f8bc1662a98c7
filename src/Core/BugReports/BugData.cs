/*
 * Collects what is known about one problem before it is handed to a tracker. Get creates the
 * report, the Add methods fill it and return the same object for chaining, and the computed
 * properties build the texts that trackers print. Exception, message and context are replaced by a
 * later call, while tab and user meta accumulate.
 */
namespace Kernova.BugTracking;

public enum BugTrackContextType
{
    Main,
    FileSystem,
    Network,
    Kernova,
    GameCore,
    UI,
    Localization,
}

/// <summary>One report: <c>BugData.Get(this).Add(exception).Add("Save is broken")</c>.</summary>
public sealed class BugData
{
    private BugData(Type? classType) => ClassType = classType;

    public Exception? Exception { get; private set; }

    /// <summary>The class where the problem was seen.</summary>
    public Type? ClassType { get; }

    public string Message { get; private set; } = "";

    public string? Context { get; private set; }

    public Dictionary<string, Dictionary<string, string>> TabMeta { get; } = [];

    public Dictionary<string, string> UserMeta { get; } = [];

    public string? ErrorGroup => ClassType?.Name;

    public string ExceptionMsg => Exception is null ? "" : $" with exception: {Exception.GetType().FullName} {Exception.Message}";

    /// <summary>
    /// For class SaveGame, message "Save is broken" and an IOException "Disk full" this gives
    /// "SaveGame: Save is broken with exception: System.IO.IOException Disk full". Without an
    /// exception it is the bare message.
    /// </summary>
    public string ErrorMessage => Exception is null ? Message : $"{ErrorGroup}: {Message}{ExceptionMsg}";

    public static BugData Get(Type? classType) => new(classType);

    /// <summary>
    /// Takes the runtime type, so a call with this in a base class names the derived class. The
    /// sender must not be null.
    /// </summary>
    public static BugData Get(object sender) => new(sender.GetType());

    public BugData Add(Exception? exception)
    {
        Exception = exception;
        return this;
    }

    public BugData Add(string message)
    {
        Message = message;
        return this;
    }

    /// <summary>
    /// The enum member's name becomes the context text, so renaming a member changes the reports.
    /// </summary>
    public BugData Add(BugTrackContextType context) => AddContext(context.ToString());

    public BugData AddContext(string? context)
    {
        Context = context;
        return this;
    }

    public BugData AddTabMeta(string? tab, string? property, string value)
    {
        TabMeta.SetInnerValue(tab, property, value);
        return this;
    }

    /// <summary>
    /// The entries are copied, so later changes to the passed dictionary don't reach the report. A
    /// null tab or dictionary adds nothing.
    /// </summary>
    public BugData AddTabMeta(string? tab, Dictionary<string, string>? meta)
    {
        TabMeta.SetInnerValues(tab, meta);
        return this;
    }

    public BugData AddUserMeta(string? property, string value)
    {
        UserMeta.SetValue(property, value);
        return this;
    }

    public BugData AddUserMeta(Dictionary<string, string>? meta)
    {
        UserMeta.SetValues(meta);
        return this;
    }

    public override string ToString() =>
        $"Exception: {Exception}, ClassType: {ClassType?.FullName}, Message: {Message}, Context: {Context}";
}
