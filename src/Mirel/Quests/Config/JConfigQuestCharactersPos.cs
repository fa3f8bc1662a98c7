using Kernova.Utils.Math;

namespace Mirel.Quests;

/// <summary>Where the persons of questlines stand in their windows, and with which picture.</summary>
public sealed class JConfigQuestCharactersPos() : JConfigInstance<JConfigQuestCharactersPos>(CONFIG_NAME)
{
    public const string CONFIG_NAME = "quest_character_pos";

    public static JConfigQuestCharactersPos Instance => GetInstanceOrDefault(CONFIG_NAME);

    /// <summary>By name: x and y.</summary>
    [JsonProperty("offsets")]
    public Dictionary<string, List<int>> Offsets { get; private set; } = [];

    [JsonProperty("persons")]
    public Dictionary<string, TokenLibPerson>? Persons { get; private set; }

    public bool TryGetPosition(string character, out Vector2IntSys? position)
    {
        position = Offsets.GetValueOrDefault(character) is [var x, var y, ..] ? new Vector2IntSys(x, y) : null;
        return position is not null;
    }

    /// <summary>Whoever has no picture of its own here stays hidden.</summary>
    public TokenLibPerson GetPersonPos(string character) =>
        Persons?.GetValueOrDefault(character) ?? new TokenLibPerson(character, "characters", scale: 1, visible: false, offset: null, offcet: null);
}
