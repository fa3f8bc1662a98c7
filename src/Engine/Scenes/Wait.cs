namespace Engine;

/// <summary>Something that routines can wait for.</summary>
public interface IAwaited
{
    bool IsDone { get; }
}

/// <summary>A pooled object that serves one use after another.</summary>
internal interface IReused
{
    /// <summary>Changes when a use ends.</summary>
    int Use { get; }
}

/// <summary>What a routine waits for before its next step.</summary>
public readonly struct Wait
{
    internal enum Kind
    {
        Frame,
        EndOfFrame,
        Seconds,
        RealSeconds,
        Condition,
        Awaited,
        Reused,
    }

    internal Kind For { get; private init; }

    internal float Time { get; private init; }

    internal object? Source { get; private init; }

    internal int Use { get; private init; }

    public static Wait NextFrame => default;

    /// <summary>After drawing; comes at time scale 0 as well.</summary>
    public static Wait EndOfFrame => new() { For = Kind.EndOfFrame };

    public static Wait Seconds(float seconds) => new() { For = Kind.Seconds, Time = seconds };

    public static Wait RealSeconds(float seconds) => new() { For = Kind.RealSeconds, Time = seconds };

    public static Wait Until(Func<bool> condition) => new() { For = Kind.Condition, Source = condition };

    public static Wait Until(IAwaited awaited) => new() { For = Kind.Awaited, Source = awaited };

    internal static Wait Until(IReused source, int use) => new() { For = Kind.Reused, Source = source, Use = use };
}
