using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Engine;

/// <summary>A point of a curve and the slopes with which the curve comes and goes; an infinite slope holds the earlier value until the key.</summary>
public readonly record struct CurveKey(float Time, float Value, float In = 0, float Out = 0);

/// <summary>
/// A smooth line through keys; it keeps the first value before them and the last one after them. Without keys it is 0 everywhere.
/// As text: keys "time value" or "time value in out", parted by commas, or the name of an <see cref="Ease"/>.
/// Where the slopes are left out, the curve finds its own.
/// </summary>
public sealed class Curve : IParsable<Curve>
{
    private readonly CurveKey[] _keys;

    public Curve(params ReadOnlySpan<CurveKey> keys)
    {
        _keys = keys.ToArray();
        Array.Sort(_keys, static (a, b) => a.Time.CompareTo(b.Time));
    }

    public static Curve Empty { get; } = new();

    public static Curve Linear { get; } = new(new CurveKey(0, 0, 1, 1), new CurveKey(1, 1, 1, 1));

    /// <summary>From 0 to 1 with flat ends.</summary>
    public static Curve EaseInOut { get; } = new(new CurveKey(0, 0), new CurveKey(1, 1));

    public ReadOnlySpan<CurveKey> Keys => _keys;

    public bool HasKeys => _keys.Length > 0;

    public float Start => HasKeys ? _keys[0].Time : 0;

    public float End => HasKeys ? _keys[^1].Time : 0;

    public float At(float time)
    {
        if (_keys.Length == 0)
            return 0;
        if (!(time > _keys[0].Time))
            return _keys[0].Value;
        if (time >= _keys[^1].Time)
            return _keys[^1].Value;
        int next = 1;
        while (_keys[next].Time <= time)
            next++;
        ref readonly var a = ref _keys[next - 1];
        ref readonly var b = ref _keys[next];
        if (!float.IsFinite(a.Out) || !float.IsFinite(b.In))
            return a.Value;
        float length = b.Time - a.Time;
        var weights = new Hermite((time - a.Time) / length);
        return weights.A * a.Value + weights.B * b.Value + length * (weights.SlopeA * a.Out + weights.SlopeB * b.In);
    }

    public static Curve Of(Ease ease)
    {
        const int parts = 32;
        const float near = 0.001f;
        var keys = new CurveKey[parts + 1];
        for (int i = 0; i <= parts; i++)
        {
            float x = i / (float)parts, before = Math.Max(0, x - near), after = Math.Min(1, x + near);
            float slope = (ease.At(after) - ease.At(before)) / (after - before);
            keys[i] = new CurveKey(x, ease.At(x), slope, slope);
        }
        return new Curve(keys);
    }

    /// <summary>Slopes that lead smoothly through the keys and never swing beyond them.</summary>
    public static Curve Through(params ReadOnlySpan<(float Time, float Value)> points)
    {
        var keys = new CurveKey[points.Length];
        for (int i = 0; i < keys.Length; i++)
        {
            var (time, value) = points[i];
            float slope = i == 0 || i == keys.Length - 1
                ? 0
                : Hermite.Slope(points[i - 1].Time, points[i - 1].Value, time, value, points[i + 1].Time, points[i + 1].Value);
            keys[i] = new CurveKey(time, value, slope, slope);
        }
        return new Curve(keys);
    }

    public static Curve Parse(string text, IFormatProvider? provider = null) =>
        TryParse(text, provider, out var curve) ? curve : throw new FormatException($"\"{text}\" is neither a list of curve keys nor an easing.");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, [MaybeNullWhen(false)] out Curve result)
    {
        result = null;
        if (text is null)
            return false;
        if (Enum.TryParse(text, ignoreCase: true, out Ease ease) && !char.IsAsciiDigit(text.TrimStart().FirstOrDefault()))
        {
            result = Of(ease);
            return true;
        }
        var keys = new List<CurveKey>();
        bool hasSlopes = false;
        foreach (string key in text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            string[] words = key.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var numbers = new float[words.Length];
            for (int i = 0; i < words.Length; i++)
            {
                if (!float.TryParse(words[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                    return false;
            }
            if (numbers.Length is not (2 or 4))
                return false;
            hasSlopes |= numbers.Length == 4;
            keys.Add(numbers.Length == 4 ? new CurveKey(numbers[0], numbers[1], numbers[2], numbers[3]) : new CurveKey(numbers[0], numbers[1]));
        }
        result = hasSlopes ? new Curve([.. keys]) : Through([.. keys.Select(k => (k.Time, k.Value)).OrderBy(k => k.Time)]);
        return true;
    }
}

/// <summary>The weights of both ends of a smooth piece and of their slopes, at x from 0 to 1.</summary>
internal readonly struct Hermite
{
    public Hermite(float x)
    {
        float x2 = x * x, x3 = x2 * x;
        B = 3 * x2 - 2 * x3;
        A = 1 - B;
        SlopeA = x3 - 2 * x2 + x;
        SlopeB = x3 - x2;
    }

    public float A { get; }

    public float B { get; }

    public float SlopeA { get; }

    public float SlopeB { get; }

    /// <summary>The slope at the middle of three points: flat at peaks and turns, and gentle enough never to overshoot.</summary>
    public static float Slope(float t0, float v0, float t1, float v1, float t2, float v2)
    {
        float before = (v1 - v0) / (t1 - t0), after = (v2 - v1) / (t2 - t1);
        if (!(before * after > 0))
            return 0;
        float through = (v2 - v0) / (t2 - t0);
        return MathF.CopySign(Math.Min(Math.Abs(through), 3 * Math.Min(Math.Abs(before), Math.Abs(after))), through);
    }
}
