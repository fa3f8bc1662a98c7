/*
 * Maps a place to a colour by blending linearly between keys that the constructor copies and sorts
 * once. Nothing changes them afterwards, so White and FadeOut can be shared. Text goes through
 * TryParse, which ends in the same constructor; Parse only turns a refusal into an exception.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Engine;

/// <summary>A colour that changes from 0 to 1. As text: "white, yellow 0.3, #ff000000"; keys without a place are spread evenly.</summary>
public sealed class Gradient : IParsable<Gradient>
{
    private readonly (float Place, Color Color)[] _keys;

    public Gradient(params ReadOnlySpan<(float Place, Color Color)> keys)
    {
        if (keys.IsEmpty)
            throw new ArgumentException("A gradient needs a colour.", nameof(keys));
        _keys = keys.ToArray();
        // At walks the keys in this order. The sort is not stable, so keys at the same place may
        // end up either way round.
        Array.Sort(_keys, static (a, b) => a.Place.CompareTo(b.Place));
    }

    public static Gradient White { get; } = new((0, Color.White));

    public static Gradient FadeOut { get; } = new((0, Color.White), (1, Color.White.WithAlpha(0)));

    public Color At(float place)
    {
        int next = 0;
        // Stops at the first key beyond the place: with keys at 0, 0.3 and 1, place 0.3 gives next
        // = 2 and a blend factor of 0.
        while (next < _keys.Length && _keys[next].Place <= place)
            next++;
        if (next == 0)
            return _keys[0].Color;
        if (next == _keys.Length)
            return _keys[^1].Color;
        var (from, to) = (_keys[next - 1], _keys[next]);
        // Never divides by zero, since from.Place <= place < to.Place here.
        return Color.Lerp(from.Color, to.Color, (place - from.Place) / (to.Place - from.Place));
    }

    public static Gradient Parse(string text, IFormatProvider? provider = null) =>
        TryParse(text, provider, out var gradient) ? gradient : throw new FormatException($"\"{text}\" is no gradient.");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, [MaybeNullWhen(false)] out Gradient gradient)
    {
        gradient = null;
        string[] parts = text?.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries) ?? [];
        if (parts.Length == 0)
            return false;
        var keys = new (float, Color)[parts.Length];
        for (int i = 0; i < parts.Length; i++)
        {
            string[] words = parts[i].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            // By index, whatever places the others name: three parts get 0, 0.5 and 1. A single
            // one would give 0 / 0.
            float place = parts.Length == 1 ? 0 : (float)i / (parts.Length - 1);
            if (!Color.TryParse(words[0], out var color) || (words.Length > 1 && !float.TryParse(words[1], CultureInfo.InvariantCulture, out place)))
                return false;
            keys[i] = (place, color);
        }
        gradient = new Gradient(keys);
        return true;
    }
}
