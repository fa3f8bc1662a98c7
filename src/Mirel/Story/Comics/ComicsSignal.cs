namespace Mirel.Story;

/// <summary>The comics on screen have come to their end.</summary>
public sealed class ComicsSignal : Signal
{
    public static ComicsSignal Complete { get; } = new();
}
