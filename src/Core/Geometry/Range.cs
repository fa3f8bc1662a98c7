/*
 * Three closed intervals that differ in how they compare: Range<T> through IComparable, Range on
 * plain floats, and ValueRange<TValue> through the shared MathProvider, which also covers points.
 * Their limits can be changed and are not checked when set, so IsValid tells whether they are in
 * order.
 */
namespace Kernova.Utils.Math;

/// <summary>A closed interval over anything that can be compared.</summary>
public class Range<T>(T min, T max) : IEquatable<Range<T>> where T : IComparable<T>
{
    public T Minimum { get; set; } = min;

    public T Maximum { get; set; } = max;

    public bool IsValid() => Minimum.CompareTo(Maximum) <= 0;

    public bool ContainsValue(T value) => Minimum.CompareTo(value) <= 0 && value.CompareTo(Maximum) <= 0;

    public bool IsInsideRange(Range<T> range) => range.ContainsRange(this);

    /// <summary>
    /// False as soon as either range has swapped limits.
    /// </summary>
    public bool ContainsRange(Range<T> range) =>
        IsValid() && range.IsValid() && ContainsValue(range.Minimum) && ContainsValue(range.Maximum);

    public bool Equals(Range<T>? other) =>
        other is not null
        && EqualityComparer<T>.Default.Equals(Minimum, other.Minimum)
        && EqualityComparer<T>.Default.Equals(Maximum, other.Maximum);

    public override bool Equals(object? obj) => obj is Range<T> other && other.GetType() == GetType() && Equals(other);

    /// <summary>
    /// Depends on the limits, so don't change them while the range is a key in a hash table.
    /// </summary>
    public override int GetHashCode() => unchecked(Minimum.GetHashCode() * 397) ^ Maximum.GetHashCode();

    public override string ToString() => $"[{Minimum} - {Maximum}]";
}

/// <summary>A closed interval of numbers; the whole line unless told otherwise.</summary>
public class Range(float min, float max)
{
    public float min = min;
    public float max = max;

    public Range() : this(float.MinValue, float.MaxValue)
    {
    }

    /// <summary>
    /// Only ever widens. To gather bounds, start from swapped extremes: (float.MaxValue,
    /// float.MinValue) becomes [3, 3] after including 3.
    /// </summary>
    public void Include(float value)
    {
        min = value < min ? value : min;
        max = value > max ? value : max;
    }

    public float Clamp(float value) => value < min ? min : value > max ? max : value;

    public bool IsValid() => min <= max;

    public bool IsInside(float current) => current >= min && current <= max;
}

/// <summary>A closed interval of numbers or, axis by axis, of points.</summary>
public class ValueRange<TValue>(TValue min, TValue max)
{
    public TValue min = min;
    public TValue max = max;

    public ValueRange() : this(mathProvider.MinValue, mathProvider.MaxValue)
    {
    }

    /// <summary>
    /// Throws for a value type without a provider, which the parameterless constructor meets at
    /// once.
    /// </summary>
    private static MathProvider<TValue> mathProvider => MathProvider<TValue>.Shared;

    public void Include(TValue value)
    {
        // The new value goes first because the float provider then ignores a NaN.
        min = mathProvider.Min(value, min);
        max = mathProvider.Max(value, max);
    }

    public TValue Clamp(TValue value) => mathProvider.Clamp(value, min, max);

    /// <summary>
    /// For points both axes must be in order.
    /// </summary>
    public bool IsValid() => mathProvider.IsLessOrEqual(min, max);

    public bool IsInside(TValue current) =>
        mathProvider.IsGreaterOrEqual(current, min) && mathProvider.IsLessOrEqual(current, max);
}
