namespace Mirel.Story;

/// <summary>How far persons keep from the sides of the area that they stand in.</summary>
public sealed class JConfigDialogCharactersPos() : JConfigInstance<JConfigDialogCharactersPos>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "dialog_character_pos";

    /// <summary>Left, bottom, right and top, by the person's name.</summary>
    [JsonProperty("offsets")]
    public Dictionary<string, int[]> Offsets { get; private set; } = [];

    public static bool TryGetPosition(string name, out Vector2 min, out Vector2 max)
    {
        (min, max) = (Vector2.Zero, Vector2.Zero);
        if (GetInstanceOrDefault(CONFIG_PATH).Offsets.GetValueOrDefault(name) is not [int left, int bottom, int right, int top])
            return false;
        (min, max) = (new Vector2(left, bottom), new Vector2(right, top));
        return true;
    }
}
