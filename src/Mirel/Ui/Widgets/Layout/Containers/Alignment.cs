/*
 * Names the alignments that RowLayout and ColumnLayout match as plain strings; a misspelt one
 * raises no error but falls to their default branches.
 */
namespace ui.layout;

public static class HAlign
{
    public const string LEFT = "left";
    public const string CENTER = "center";
    public const string RIGHT = "right";

    /// <summary>The children keep their places.</summary>
    public const string NONE = "none";
}

public static class VAlign
{
    public const string TOP = "top";
    public const string MIDDLE = "middle";
    public const string BOTTOM = "bottom";

    /// <inheritdoc cref="HAlign.NONE"/>
    public const string NONE = "none";
}
