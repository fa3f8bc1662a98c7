namespace Kernova.Logger;

public enum LogSegment
{
    none,
    system,
    service,
    tracking,
    file,
    ui,
    scripting,
    gameplay,
    GD,
}

/// <summary>The segment of messages sent from this type, in the debug console.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class LogSegmentAttribute(LogSegment segment) : Attribute
{
    public LogSegment Segment { get; } = segment;
}

/// <summary>Keeps logging and reporting code out of the stack traces that the debug console shows.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method)]
public sealed class LogHideAttribute : Attribute;
