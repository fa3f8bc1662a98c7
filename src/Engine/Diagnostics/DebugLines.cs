using System.Runtime.InteropServices;

namespace Engine;

public readonly record struct DebugLine(Vector3 From, Vector3 To, Color Color);

/// <summary>Lines in the world for developers' eyes. They cost nothing while they are not visible.</summary>
public static class DebugLines
{
    private static readonly List<DebugLine> Lines = [];
    private static readonly List<(long Frame, double Until)> Ends = [];

    public static bool Visible { get; set; }

    /// <summary>What shows in this frame.</summary>
    public static ReadOnlySpan<DebugLine> Current
    {
        get
        {
            RemoveOld();
            return CollectionsMarshal.AsSpan(Lines);
        }
    }

    /// <param name="seconds">Real time for which the line stays; 0 for this frame only.</param>
    public static void Draw(Vector3 from, Vector3 to, Color color, float seconds = 0)
    {
        if (!Visible)
            return;
        RemoveOld();
        Lines.Add(new DebugLine(from, to, color));
        Ends.Add((Time.Frame, Time.RealNow + seconds));
    }

    private static void RemoveOld()
    {
        if (Ends.Count == 0 || Ends[^1].Frame == Time.Frame)
            return;
        int kept = 0;
        for (int i = 0; i < Lines.Count; i++)
        {
            if (Ends[i].Until <= Time.RealNow)
                continue;
            (Lines[kept], Ends[kept]) = (Lines[i], Ends[i]);
            kept++;
        }
        Lines.RemoveRange(kept, Lines.Count - kept);
        Ends.RemoveRange(kept, Ends.Count - kept);
    }
}
