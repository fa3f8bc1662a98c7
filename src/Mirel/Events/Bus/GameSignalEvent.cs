namespace Events;

/// <summary>An event as a watcher receives it.</summary>
public readonly record struct GameSignalEvent(string Evt, string? Item, string? Location, int Value)
{
    /// <summary>Whether it is what a condition waits for. Letter case doesn't matter; a condition without location takes any.</summary>
    public bool Equals(TokenActivationEvent pattern) =>
        pattern.IsNamed(Evt) && AreSame(Item, pattern.Item) && (!pattern.Location.IsFilled() || AreSame(Location, pattern.Location));

    private static bool AreSame(string? a, string? b) => string.Equals(a, b, StringComparison.OrdinalIgnoreCase);
}

/// <summary>An event that waits for the bus to go on.</summary>
public readonly record struct EventCache(string Evt, string? Item, int Value, string? Location);
