using Kernova.Utils.Math;

namespace Mirel.Story;

/// <summary>Where persons stand in a talk, for those that need another place than the usual one.</summary>
public sealed class JConfigDialogPersonsPlacement() : JConfigInstance<JConfigDialogPersonsPlacement>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "dialog_persons_placement";

    [JsonProperty("persons")]
    public Dictionary<string, TokenDialogPersonPlacement> Persons { get; private set; } = [];

    public static TokenDialogPersonPlacement? GetPlacementFor(string person) => GetInstanceOrDefault(CONFIG_PATH).Persons.GetValueOrDefault(person);

    /// <summary>From the usual place, in units of the interface.</summary>
    public sealed class TokenDialogPersonPlacement : TokenBase
    {
        [JsonProperty("position"), JsonConverter(typeof(Vector2IntConverter))]
        public Vector2IntSys Position { get; set; } = Vector2IntSys.Zero;

        [JsonProperty("size"), JsonConverter(typeof(Vector2IntConverter))]
        public Vector2IntSys Size { get; set; } = Vector2IntSys.Zero;
    }
}
