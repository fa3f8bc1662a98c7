/*
 * Lets generic code calculate with float or Vector2 through one shared object for each type. The
 * first read of Shared runs Find, which creates the known providers and picks the one that fits T;
 * later reads get the stored one. Damping and soft clamping are done by MathExtension, which the
 * vector provider calls once for each axis. A new value type needs its own subclass and an entry
 * in Find's array.
 */
using System.Numerics;

namespace Kernova.Utils.Math;

/// <summary>The arithmetic that ranges and smoothed values need of their value type.</summary>
public abstract class MathProvider<T>
{
    /// <summary>The one provider that all values of this type use.</summary>
    public static MathProvider<T> Shared => field ??= Find();

    public abstract T Zero { get; }

    /// <summary>
    /// The lowest value, not the smallest positive one; with MaxValue it spans an unlimited range.
    /// </summary>
    public abstract T MinValue { get; }

    public abstract T MaxValue { get; }

    public static MathProvider<T> Find()
    {
        object[] known = [new FloatMathProvider(), new Vector2MathProvider()];
        // The type test does the choosing: FloatMathProvider is a MathProvider<float> and so fits
        // no other T.
        if (known.OfType<MathProvider<T>>().FirstOrDefault() is { } provider)
            return provider;
        // The value type is read from the direct base class, so a provider listed here must derive
        // from MathProvider<T> without a class between.
        var list = known.Select(p => $"\n{p.GetType().Name} - {p.GetType().BaseType!.GenericTypeArguments[0].FullName}");
        throw new InvalidOperationException(
            $"Could not find implementation of MathProvider<{typeof(T).Name}> in assembly among [{known.Length}] types: {string.Concat(list)}");
    }

    public abstract T Max(T a, T b);

    public abstract T Min(T a, T b);

    /// <summary>Takes swapped limits, too: what lies below <paramref name="min"/> becomes that, and all else <paramref name="max"/>.</summary>
    public abstract T Clamp(T value, T min, T max);

    /// <summary>True when it holds on every axis.</summary>
    public abstract bool IsLessOrEqual(T a, T b);

    /// <summary>
    /// For vectors this is not the opposite of IsLessOrEqual: between (1, 5) and (3, 2) neither
    /// holds.
    /// </summary>
    public abstract bool IsGreaterOrEqual(T a, T b);

    public abstract T Scale(T a, float b);

    public abstract T Add(T a, T b);

    public abstract T Negate(T a);

    /// <summary>Distance from zero.</summary>
    public abstract float Extent(T a);

    public virtual T Subtract(T a, T b) => Add(a, Negate(b));

    /// <summary>
    /// Speed is state carried from step to step: pass the same variable each time, and set it to
    /// zero to start from rest.
    /// </summary>
    public abstract T SmoothDampWithOvershoot(T current, T target, ref T speed, float timeout, T maxSpeed, float dt);

    /// <summary>
    /// The overshoots are added to the limits, so only a negative minOvershoot leaves room below
    /// the minimum. Example with limits 0 and 10, maxOvershoot 2 and sensitivity 1: 9 plus 3 would
    /// exceed by 2, the factor is 1 / (4 + 1), and the result is 9.6.
    /// </summary>
    public abstract T SmoothClampValue(
        T value, T delta, T minValue, T maxValue, T minOvershoot, T maxOvershoot, float overshootSensitivity);
}

public sealed class FloatMathProvider : MathProvider<float>
{
    public override float Zero => 0;

    public override float MinValue => float.MinValue;

    public override float MaxValue => float.MaxValue;

    /// <summary>
    /// With NaN on either side the comparison fails and b is returned, so a NaN in a is dropped.
    /// Min does the same.
    /// </summary>
    public override float Max(float a, float b) => a > b ? a : b;

    public override float Min(float a, float b) => a < b ? a : b;

    public override float Clamp(float value, float min, float max) => value.ClampTo(min, max);

    public override bool IsLessOrEqual(float a, float b) => a <= b;

    public override bool IsGreaterOrEqual(float a, float b) => a >= b;

    public override float Scale(float a, float b) => a * b;

    public override float Add(float a, float b) => a + b;

    public override float Negate(float a) => -a;

    public override float Extent(float a) => MathF.Abs(a);

    public override float SmoothDampWithOvershoot(
        float current, float target, ref float speed, float timeout, float maxSpeed, float dt) =>
        MathExtension.SmoothDampWithOvershoot(current, target, ref speed, timeout, maxSpeed, dt);

    public override float SmoothClampValue(
        float value, float delta, float minValue, float maxValue, float minOvershoot, float maxOvershoot, float overshootSensitivity) =>
        MathExtension.SmoothClampValue(value, delta, minValue, maxValue, minOvershoot, maxOvershoot, overshootSensitivity);
}

/// <summary>Treats each axis by itself.</summary>
public sealed class Vector2MathProvider : MathProvider<Vector2>
{
    public override Vector2 Zero => Vector2.Zero;

    public override Vector2 MinValue => new(float.MinValue);

    public override Vector2 MaxValue => new(float.MaxValue);

    /// <summary>
    /// Taken by axis, so the result may be neither argument: (1, 5) and (3, 2) give (3, 5).
    /// </summary>
    public override Vector2 Max(Vector2 a, Vector2 b) => Vector2.Max(a, b);

    public override Vector2 Min(Vector2 a, Vector2 b) => Vector2.Min(a, b);

    public override Vector2 Clamp(Vector2 value, Vector2 min, Vector2 max) =>
        new(value.X.ClampTo(min.X, max.X), value.Y.ClampTo(min.Y, max.Y));

    public override bool IsLessOrEqual(Vector2 a, Vector2 b) => a.X <= b.X && a.Y <= b.Y;

    public override bool IsGreaterOrEqual(Vector2 a, Vector2 b) => a.X >= b.X && a.Y >= b.Y;

    public override Vector2 Scale(Vector2 a, float b) => a * b;

    public override Vector2 Add(Vector2 a, Vector2 b) => a + b;

    public override Vector2 Negate(Vector2 a) => -a;

    /// <summary>
    /// The straight length, so (3, 4) counts as 5. Thresholds checked against it form a circle, not
    /// a square.
    /// </summary>
    public override float Extent(Vector2 a) => a.Length();

    /// <summary>
    /// Each call updates its own component of speed, and maxSpeed bounds each axis rather than the
    /// length.
    /// </summary>
    public override Vector2 SmoothDampWithOvershoot(
        Vector2 current, Vector2 target, ref Vector2 speed, float timeout, Vector2 maxSpeed, float dt) => new(
        MathExtension.SmoothDampWithOvershoot(current.X, target.X, ref speed.X, timeout, maxSpeed.X, dt),
        MathExtension.SmoothDampWithOvershoot(current.Y, target.Y, ref speed.Y, timeout, maxSpeed.Y, dt));

    /// <summary>
    /// Only the axis that leaves its limits is slowed, so the direction may bend. In the example of
    /// the base class, (9, 5) plus (3, 3) becomes (9.6, 8).
    /// </summary>
    public override Vector2 SmoothClampValue(
        Vector2 value, Vector2 delta, Vector2 minValue, Vector2 maxValue, Vector2 minOvershoot, Vector2 maxOvershoot,
        float overshootSensitivity) => new(
        MathExtension.SmoothClampValue(
            value.X, delta.X, minValue.X, maxValue.X, minOvershoot.X, maxOvershoot.X, overshootSensitivity),
        MathExtension.SmoothClampValue(
            value.Y, delta.Y, minValue.Y, maxValue.Y, minOvershoot.Y, maxOvershoot.Y, overshootSensitivity));
}
