namespace Common;

/// <summary>What the game reports while somebody plays at random.</summary>
internal static class GameFaults
{
    /// <summary>At the till such players also tap the button that lets a purchase fail, and old levels are begun without end.</summary>
    private static readonly string[] Provoked = ["Purchase Failed", "CachedMatch3LevelData Too many levels in cache."];

    extension(LogEntry entry)
    {
        public bool IsFault => entry.Kind is not (LogKind.Info or LogKind.Warning) && !Array.Exists(Provoked, entry.Text.StartsWith);
    }
}
