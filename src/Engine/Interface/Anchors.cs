using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>
/// Two points of the parent's rectangle, from (0, 0) lower left to (1, 1) upper right. Where they lie apart, the child grows
/// with its parent. In files also by name: "center", "left", "top right", "stretch", "stretch top", "stretch left" …
/// </summary>
public readonly record struct Anchors(Vector2 Min, Vector2 Max) : IParsable<Anchors>
{
    public static readonly Anchors Center = At(0.5f, 0.5f);
    public static readonly Anchors Stretch = new(Vector2.Zero, Vector2.One);

    public static Anchors At(float x, float y) => new(new Vector2(x, y), new Vector2(x, y));

    public static Anchors Parse(string text, IFormatProvider? provider = null) =>
        TryParse(text, provider, out var anchors) ? anchors : throw new FormatException($"\"{text}\" are no anchors.");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Anchors anchors)
    {
        string[] words = text?.Split([' ', '-', ','], StringSplitOptions.RemoveEmptyEntries) ?? [];
        anchors = Center;
        if (words.Length == 2 && float.TryParse(words[0], provider, out float atX) && float.TryParse(words[1], provider, out float atY))
        {
            anchors = At(atX, atY);
            return true;
        }
        if (FourNumbers.TryRead(text, out var n) && words.Length == 4)
        {
            anchors = new Anchors(new Vector2(n.X, n.Y), new Vector2(n.Z, n.W));
            return true;
        }
        // A side named beside "stretch" takes its own axis; the other one stretches.
        bool stretches = words.Contains("stretch", StringComparer.OrdinalIgnoreCase);
        var (x, y) = stretches ? (new Vector2(0, 1), new Vector2(0, 1)) : (new Vector2(0.5f), new Vector2(0.5f));
        foreach (string word in words)
        {
            switch (word.ToLowerInvariant())
            {
                case "left":
                    x = new Vector2(0);
                    break;
                case "right":
                    x = new Vector2(1);
                    break;
                case "bottom":
                    y = new Vector2(0);
                    break;
                case "top":
                    y = new Vector2(1);
                    break;
                case "middle":
                    y = new Vector2(0.5f);
                    break;
                case "center":
                    x = new Vector2(0.5f);
                    break;
                case "stretch":
                    break;
                default:
                    return false;
            }
        }
        anchors = new Anchors(new Vector2(x.X, y.X), new Vector2(x.Y, y.Y));
        return words.Length > 0;
    }
}
