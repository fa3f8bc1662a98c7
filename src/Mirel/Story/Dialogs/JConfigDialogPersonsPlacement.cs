using Kernova.Utils.Math;
using MessagePack;
using Newtonsoft.Json;

namespace Mirel.Story;

/// <summary>Where persons stand in a talk, for those that need another place than the usual one.</summary>
[MessagePackObject]
public sealed class JConfigDialogPersonsPlacement : JConfigInstance<JConfigDialogPersonsPlacement>
{
    public const string CONFIG_PATH = "dialog_persons_placement";

    public JConfigDialogPersonsPlacement() : this(null) { }

    [SerializationConstructor]
    public JConfigDialogPersonsPlacement(Dictionary<string, TokenDialogPersonPlacement>? persons) : base(CONFIG_PATH) => Persons = persons ?? [];

    [Key(0), JsonProperty("persons")]
    public Dictionary<string, TokenDialogPersonPlacement> Persons { get; private set; }

    public static TokenDialogPersonPlacement? GetPlacementFor(string person) => GetInstanceOrDefault(CONFIG_PATH).Persons.GetValueOrDefault(person);

    /// <summary>From the usual place, in units of the interface.</summary>
    [MessagePackObject]
    public sealed class TokenDialogPersonPlacement : TokenBase
    {
        [Key(0), JsonProperty("position"), JsonConverter(typeof(Vector2IntConverter))]
        public Vector2IntSys Position { get; set; } = Vector2IntSys.Zero;

        [Key(1), JsonProperty("size"), JsonConverter(typeof(Vector2IntConverter))]
        public Vector2IntSys Size { get; set; } = Vector2IntSys.Zero;
    }
}
