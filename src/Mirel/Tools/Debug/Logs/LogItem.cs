using System.Globalization;
using System.Text;

namespace dev.Core.Logger;

/// <summary>One message as the log window shows it. Its texts are made when first asked for.</summary>
public sealed class LogItem(DevLogMessage log)
{
    private const string TextColorHex = "EFECFAFF";
    private const string QuietColorHex = "ABA5CAFF";

    private readonly string?[] _stackText = new string?[4];

    public LogLevel Level { get; } = log.Level;

    public LogSegment Segment { get; } = log.Segment;

    public string Time { get; } = log.Time.ToString("mm:ss:FFFF", CultureInfo.InvariantCulture);

    public int Frame { get; } = log.Frame;

    /// <summary>Where it was sent.</summary>
    public LogStackFrame? FirstVisibleFrame => log.LocalStacktrace.Count > 0 ? log.LocalStacktrace[0] : null;

    private string Plain => field ??= log.Text.Replace("<b>", "").Replace("</b>", "").Replace("<i>", "").Replace("</i>", "");

    /// <param name="isFormatted">With tags.</param>
    public string GetMessage(bool isFormatted) => isFormatted ? log.Text : Plain;

    /// <param name="isShort">Names of classes and files only, without what they lie in.</param>
    public string GetCallstackString(bool isFormatted, bool isShort)
    {
        int index = (isFormatted ? 1 : 0) + (isShort ? 2 : 0);
        return _stackText[index] ??= WriteStack(isFormatted, isShort);
    }

    public string GetOutputText(bool isFormatted, bool isShort) => $"{GetMessage(isFormatted)}\n\n{GetCallstackString(isFormatted, isShort)}";

    /// <summary>The message, and then each caller on a line of its own.</summary>
    public List<string> GetLinksText(bool isFormatted, bool isShort) => [GetMessage(isFormatted) + "\n\n", .. GetCallstackString(isFormatted, isShort).Split('\n')];

    /// <summary>The first lines of the message.</summary>
    public string GetMarkedLines(int linesCount)
    {
        if (linesCount < 1)
            return "";
        int end = 0;
        for (int line = 0; line < linesCount; line++)
        {
            end = end + 1 <= log.Text.Length ? log.Text.IndexOf('\n', end + 1) : -1;
            if (end < 0)
                return log.Text;
        }
        return log.Text[..end];
    }

    private string WriteStack(bool isFormatted, bool isShort)
    {
        var text = new StringBuilder();
        foreach (var frame in log.LocalStacktrace)
        {
            string name = isShort ? frame.ClassShortName : frame.ClassName;
            int classStart = name.LastIndexOf('.') + 1;
            text.Append(frame.IsPointer ? "» " : "   ");
            Write(name[..classStart], QuietColorHex);
            Write($"{name[classStart..]}:{frame.MethodName}", TextColorHex);
            if (frame.FileName is { Length: > 0 } file)
                Write($" (at {(isShort ? Path.GetFileName(file) : file)}:{frame.FileLine})", QuietColorHex);
            text.Append('\n');
        }
        return text.ToString();

        void Write(string part, string color)
        {
            if (isFormatted && part.Length > 0)
                text.Append(CultureInfo.InvariantCulture, $"<color=#{color}>{part}</color>");
            else
                text.Append(part);
        }
    }
}
