namespace Kernova.Signals;

public class GameEvent(string? type, object? data)
{
    public string? Type { get; set; } = type;

    public object? Data { get; set; } = data;
}

/// <summary>How far something is, in percent, and in bytes where the source counts them.</summary>
public class ProgressEvent(float progress, long bytesReceived = 0, long totalBytesToReceive = 0) : GameEvent("Progress", null)
{
    public const float MAX_PERCENT = 100;

    public float Progress { get; set; } = progress;

    public long BytesReceived { get; set; } = bytesReceived;

    public long TotalBytesToReceive { get; set; } = totalBytesToReceive;
}
