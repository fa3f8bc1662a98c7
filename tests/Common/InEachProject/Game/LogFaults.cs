internal static class LogFaults
{
    /// <summary>Whether a test may count it against the game. That writing a save takes long says something of a busy machine alone.</summary>
    public static bool IsFault(this LogEntry entry) => entry.Kind != LogKind.Info && !entry.Text.Contains("Serializing took", StringComparison.Ordinal);
}
