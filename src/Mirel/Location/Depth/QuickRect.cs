using System.Runtime.Intrinsics;

namespace Mirel.Location;

/// <summary>A rectangle that is compared with thousands of others in every frame: all four sides at once.</summary>
internal readonly struct QuickRect(Rect rect)
{
    private readonly Vector128<float> _from = Vector128.Create(rect.X, rect.Y, -rect.Right, -rect.Top);
    private readonly Vector128<float> _to = Vector128.Create(rect.Right, rect.Top, -rect.X, -rect.Y);

    /// <inheritdoc cref="Rect.Overlaps"/>
    public bool Overlaps(in QuickRect other) => Vector128.LessThanAll(_from, other._to);
}
