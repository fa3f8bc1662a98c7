using System.Globalization;

namespace dev.Core.Logger;

/// <summary>A file that the game's logger has written. Lines that begin without a level go on with the message before them.</summary>
public sealed class LogsSourceFile : LogsSource
{
    private static readonly (string Tag, LogLevel Level)[] LogLevels =
    [
        ("[INFO]", LogLevel.INFO), ("[DEBUG]", LogLevel.INFO), ("[VERBOSE]", LogLevel.VERBOSE),
        ("[WARNING]", LogLevel.WARNING), ("[ERROR]", LogLevel.ERROR), ("[EXCEPTION]", LogLevel.EXCEPTION),
    ];

    private readonly List<DevLogMessage> _messages = [];

    public LogsSourceFile(string path)
    {
        Name = $"[{Path.GetFileName(path).Replace(".log", "")}]";
        try
        {
            // The game may still write it.
            using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            using var reader = new StreamReader(file);
            Read(reader);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Log.Exception(problem, $"Can't read '{Name}'");
        }
    }

    public override string Name { get; }

    public override IEnumerable<DevLogMessage> Messages => _messages;

    public override void Clear() => _messages.Clear();

    private void Read(StreamReader reader)
    {
        var (text, level, time) = (new System.Text.StringBuilder(), LogLevel.INFO, DateTime.Now);
        while (reader.ReadLine() is { } line)
        {
            var (tag, found) = Array.Find(LogLevels, known => line.StartsWith(known.Tag, StringComparison.Ordinal));
            if (tag is null)
            {
                text.Append('\n').Append(line);
                continue;
            }
            Add();
            level = found;
            // A blank and a bracket lie between the level and the time.
            int start = Math.Min(tag.Length + 2, line.Length);
            int end = line.IndexOf(']', start);
            if (end < 0)
                end = line.Length;
            DateTime.TryParseExact(line.AsSpan(start, end - start), "MM/dd/yyyy HH:mm:ss", CultureInfo.InvariantCulture, DateTimeStyles.None, out time);
            // A message may have no text at all.
            text.Append(line.AsSpan(Math.Min(end + 2, line.Length)));
        }
        Add();

        void Add()
        {
            if (text.Length > 0)
                _messages.Add(new DevLogMessage(text.ToString(), level, time));
            text.Clear();
        }
    }
}
