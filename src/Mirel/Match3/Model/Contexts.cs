using System.Diagnostics.CodeAnalysis;

namespace Match3;

/// <summary>The whole state of one running board.</summary>
public sealed partial class Contexts
{
    /// <summary>The board that is played. Set it to null, and the next board begins with fresh contexts.</summary>
    [AllowNull]
    public static Contexts sharedInstance
    {
        get => field ??= new Contexts();
        set;
    }

    /// <summary>The tick of the shared board, for texts that say how long something still takes.</summary>
    internal static long CurrentTick => sharedInstance.state is { hasTick: true } state ? state.tick.Current : 0;

    /// <summary>Destroys all entities. Contexts and indexes stay.</summary>
    public void Reset()
    {
        foreach (var context in allContexts)
            context.Reset();
    }
}
