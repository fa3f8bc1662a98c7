using System.Diagnostics;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Kernova.Logger;

/// <summary>One line of a stack trace: "at Name.Space.Class.Method(String text) in /path/File.cs:line 12".</summary>
public sealed partial class LogStackFrame
{
    private LogStackFrame(string className, string methodName) => (ClassName, MethodName) = (className, methodName);

    internal LogStackFrame(StackFrame frame, MethodBase method, bool isPointer)
        : this((method.DeclaringType?.FullName ?? "").Split('[')[0], method.Name + " ()")
    {
        FileName = frame.GetFileName()?.Replace('\\', '/');
        FileLine = frame.GetFileLineNumber();
        IsPointer = isPointer;
    }

    public string ClassName { get; }

    public string ClassShortName => ClassName[(ClassName.LastIndexOf('.') + 1)..];

    public string MethodName { get; }

    public string? FileName { get; private init; }

    public int FileLine { get; private init; }

    /// <summary>Where the message was sent.</summary>
    public bool IsPointer { get; }

    /// <summary>Null for a line that is no stack frame.</summary>
    public static LogStackFrame? Parse(string line)
    {
        if (Pattern().Match(line) is not { Success: true } match)
            return null;
        return new LogStackFrame(match.Groups["class"].Value, match.Groups["method"].Value)
        {
            FileName = match.Groups["file"] is { Success: true, Value: not "<filename unknown>" } file ? file.Value.Replace('\\', '/') : null,
            FileLine = int.TryParse(match.Groups["line"].Value, out int number) ? number : 0,
        };
    }

    [GeneratedRegex(@"^\s*at (?<class>[^(]+?)\.(?<method>\.?[^.(]+\(.*?\))(?: \[\w+\])?(?: in (?<file>.+):(?:line )?(?<line>\d+))?\s*$")]
    private static partial Regex Pattern();
}
