using System.Globalization;

namespace Match3;

/// <summary>Numbers in the text settings of a level.</summary>
internal static class LevelText
{
    public static int? NumberOrNull(string? text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : null;

    /// <exception cref="InvalidDataException">The text is no number: the level can't be played.</exception>
    public static int Number(string text, string what) =>
        NumberOrNull(text) ?? throw new InvalidDataException($"The {what} '{text}' is not a number.");
}
