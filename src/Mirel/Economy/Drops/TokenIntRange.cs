/*
 * Holds amounts from configs that are drawn only when needed. FromJToken is the only way to make
 * one, and it settles whether the numbers are two bounds or a list to choose from. GetValue then
 * draws through Luck.Source. Converting to int and ToString draw too, so using one "[5,7,9]" twice
 * can give 5 and then 9.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Mirel.Economy;

/// <summary>An amount: always the same, between two, or one of a list.</summary>
public sealed class TokenIntRange
{
    /// <summary>
    /// The two bounds of a range, in either order; otherwise the choices, at least one.
    /// </summary>
    private readonly int[] _values;
    private readonly bool _isRange;

    private TokenIntRange(bool isRange, params int[] values) => (_isRange, _values) = (isRange, values);

    public static implicit operator int(TokenIntRange? range) => range?.GetValue() ?? 0;

    /// <summary>From 5, "[2-5]" (2, 3 or 4) or "[5,7,9]"; null from anything else.</summary>
    public static TokenIntRange? FromJToken(JToken token)
    {
        if (token.Type == JTokenType.Integer)
            return new TokenIntRange(isRange: false, (int)token);
        if (token.Type != JTokenType.String || (string)token! is not ['[', .. var inner, ']'])
            return null;
        // Brackets with neither a dash nor a comma, as "[7]", give null, while a part that is not
        // a number makes Parse throw.
        return inner.Contains('-') ? new TokenIntRange(isRange: true, [.. inner.Split('-').Take(2).Select(Parse)])
            : inner.Contains(',') ? new TokenIntRange(isRange: false, [.. inner.Split(',').Select(Parse)])
            : null;
    }

    /// <summary>Draws anew each time.</summary>
    public int GetValue() => _isRange && _values[0] != _values[1]
        ? Luck.Source.Next(int.Min(_values[0], _values[1]), int.Max(_values[0], _values[1]))
        : _values[_isRange ? 0 : Luck.Source.Next(_values.Length)];

    public override string ToString() => GetValue().ToString(CultureInfo.InvariantCulture);

    private static int Parse(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
