namespace Events;

public sealed class EventChecker
{
    public static readonly string[] ExtendedEvents = ["HasResource", "GameParam", "GameTimeParam", "GameTimeSinceParam"];

    /// <summary>Travels on a signal of its own for each item.</summary>
    public static bool IsExtendedEvent(string evt) => ExtendedEvents.AsSpan().Contains(evt);

    public static string GetExtendedEventName(string evt, string? item) => $"{evt}_{item}";
}
