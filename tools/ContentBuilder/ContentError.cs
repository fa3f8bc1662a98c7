namespace ContentBuilder;

/// <summary>A mistake in a source file; the build prints it where editors find it.</summary>
public sealed class ContentError(string file, int line, string message) : Exception(message)
{
    public string File { get; } = file;

    /// <summary>From 1; 0 when the whole file is meant.</summary>
    public int Line { get; } = line;

    public override string ToString() => Line > 0 ? $"{File}({Line}): error CONTENT: {Message}" : $"{File}: error CONTENT: {Message}";
}
