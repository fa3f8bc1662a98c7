namespace Mirel.LiveOps;

public sealed partial class MiniEvents
{
    /// <summary>What a mini-event is about.</summary>
    public enum EventType
    {
        Unknown = 0,
        ProgressStair = 1,
        BuffAccumulator = 2,
    }
}
