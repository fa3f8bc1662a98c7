namespace Kernova.Extensions;

/// <summary>
/// Matches file names by the wildcard rules of the old DOS: * and ?, and beside them &gt; (as *, but stops at the last
/// period), &lt; (as ?, but no period, or nothing) and " (a period, or nothing at the end).
/// </summary>
public static class PatternMatcher
{
    private const char ANSI_DOS_STAR = '>';
    private const char ANSI_DOS_QM = '<';
    private const char DOS_DOT = '"';

    /// <summary>Case matters, except in the ending after a single leading star.</summary>
    public static bool StrictMatchPattern(string? expression, string? name)
    {
        if (string.IsNullOrEmpty(expression) || string.IsNullOrEmpty(name))
            return false;
        if (expression is "*" or "*.*")
            return true;
        if (expression.LastIndexOf('*') == 0 && name.EndsWith(expression[1..], StringComparison.OrdinalIgnoreCase))
            return true;

        // Follows all ways through the expression at once: a mark for each place that the name read so far can lead to.
        int end = expression.Length;
        int lastPeriod = name.LastIndexOf('.');
        var places = new bool[end + 1];
        var next = new bool[end + 1];
        places[0] = true;
        for (int i = 0; i <= name.Length; i++)
        {
            if (i == name.Length && places[end])
                return true;
            Array.Clear(next);
            for (int place = 0; place < end; place++)
            {
                if (places[place])
                    Advance(expression, place, i < name.Length ? name[i] : null, isLastPeriod: i == lastPeriod, next);
            }
            (places, next) = (next, places);
        }
        return places[end];
    }

    /// <param name="c">The next character of the name; none at its end.</param>
    private static void Advance(string expression, int place, char? c, bool isLastPeriod, bool[] next)
    {
        for (; place < expression.Length; place++)
        {
            switch (expression[place])
            {
                case '*':
                case ANSI_DOS_STAR when !isLastPeriod:
                    next[place] = true;
                    next[place + 1] = true;
                    break;
                case ANSI_DOS_STAR:
                    next[place + 1] = true;
                    break;
                case ANSI_DOS_QM when c is null or '.':
                case DOS_DOT when c is null:
                    break;
                case var expected:
                    next[place + 1] |= expected switch
                    {
                        ANSI_DOS_QM => true,
                        DOS_DOT => c is '.' or DOS_DOT,
                        '?' => c is not null,
                        _ => c == expected,
                    };
                    return;
            }
        }
        next[place] = true;
    }
}
