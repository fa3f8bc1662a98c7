namespace Mirel.Tutorial.Configs;

/// <summary>How the pictures of those who speak stand in their bubble.</summary>
public sealed class JConfigTutorialCharactersPos() : JConfigInstance<JConfigTutorialCharactersPos>(CONFIG_NAME)
{
    public const string CONFIG_NAME = "tutorial_character_pos";

    private const string Group = "characters";

    public static JConfigTutorialCharactersPos Instance => GetInstanceOrDefault(CONFIG_NAME);

    [JsonProperty("offsets")]
    public Dictionary<string, List<int>> Offsets { get; private set; } = [];

    [JsonProperty("persons")]
    public Dictionary<string, TokenLibPerson>? Persons { get; private set; }

    /// <summary>One that the config doesn't name stands as it was drawn.</summary>
    public TokenLibPerson GetPersonPos(string person) =>
        Persons?.GetValueOrDefault(person) ?? new TokenLibPerson(person, Group, scale: 1, visible: false, offset: null, offcet: null);
}
