namespace Mirel.Quests;

/// <summary>
/// Expressions over names, with ( ) ! &amp; and |. They have no precedence: an operator applies to all that follows in its
/// parentheses, so a&amp;b|c is a&amp;(b|c) and !a&amp;b is !(a&amp;b), but !(a)&amp;b is (!a)&amp;b.
/// </summary>
public static class LogicalEvaluator
{
    private const string Operators = "()!&|";

    /// <exception cref="FormatException">The expression is not complete.</exception>
    public static bool Evaluate(string expression, IReadOnlyCollection<string> trueLiterals)
    {
        int at = 0;
        return ReadGroup(expression, ref at, trueLiterals);
    }

    private static bool ReadGroup(string text, ref int at, IReadOnlyCollection<string> trueLiterals)
    {
        bool isNegated = TryRead(text, ref at, '!');
        if (isNegated && Next(text, ref at) != '(')
            return !ReadGroup(text, ref at, trueLiterals);
        bool first = ReadOperand(text, ref at, trueLiterals) != isNegated;
        // Both sides are always read, so that faults don't depend on the answer.
        if (TryRead(text, ref at, '&'))
            return ReadGroup(text, ref at, trueLiterals) & first;
        if (TryRead(text, ref at, '|'))
            return ReadGroup(text, ref at, trueLiterals) | first;
        return first;
    }

    private static bool ReadOperand(string text, ref int at, IReadOnlyCollection<string> trueLiterals)
    {
        if (TryRead(text, ref at, '('))
        {
            bool inner = ReadGroup(text, ref at, trueLiterals);
            return TryRead(text, ref at, ')') ? inner : throw new FormatException($"A parenthesis of \"{text}\" isn't closed.");
        }
        int start = at;
        while (at < text.Length && !Operators.Contains(text[at]))
            at++;
        string name = text[start..at].Trim();
        return name.Length > 0 ? trueLiterals.Contains(name) : throw new FormatException($"A name is missing in \"{text}\" at {start}.");
    }

    private static bool TryRead(string text, ref int at, char sign)
    {
        if (Next(text, ref at) != sign)
            return false;
        at++;
        return true;
    }

    /// <summary>The next character that is no blank.</summary>
    private static char? Next(string text, ref int at)
    {
        while (at < text.Length && char.IsWhiteSpace(text[at]))
            at++;
        return at < text.Length ? text[at] : null;
    }
}
