namespace Mirel.Location;

/// <summary>When the wait of an object's state ends.</summary>
public sealed class ObjectTimerProcessor
{
    /// <summary>In Unix seconds on the synchronised clock; null while nothing waits.</summary>
    public int? EndTime { get; set; }
}
