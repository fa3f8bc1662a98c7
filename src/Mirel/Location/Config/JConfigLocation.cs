using Kernova.Utils.Math;
using MessagePack;

namespace Mirel.Location.Config;

/// <summary>What stands where on a location. The build makes it from the plan in content/places.</summary>
[MessagePackObject]
public sealed class JConfigLocation() : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "location/";

    /// <summary>A packed record has no usual values: what is missing in it is 0.</summary>
    [SerializationConstructor]
    public JConfigLocation(List<TokenLocationObject>? objects) : this() => (ObjectsList, ShowTaskCompletedMessages) = (objects!, false);

    [Key(0), JsonProperty("objects")]
    public List<TokenLocationObject> ObjectsList { get; set => field = value ?? []; } = [];

    [Key(1), JsonProperty("floors")]
    public List<TokenLocationObject> FloorsList { get; set => field = value ?? []; } = [];

    [Key(2), JsonProperty("topfloors")]
    public List<TokenLocationObject> TopFloorsList { get; set => field = value ?? []; } = [];

    /// <summary>Lies over everything, as fog does.</summary>
    [Key(3), JsonProperty("fow_decor")]
    public List<TokenLocationObject> FOWDecorList { get; set => field = value ?? []; } = [];

    /// <summary>Cells along x and along y.</summary>
    [Key(4), JsonProperty("size"), JsonConverter(typeof(Vector2IntConverter))]
    public Vector2IntSys? Size { get; set; }

    [Key(5), JsonProperty("tooltip")]
    public string? Tooltip { get; set; }

    [Key(6), JsonProperty("background")]
    public TokenLocationBackground? Background { get; set; }

    [Key(7), JsonProperty("refresh")]
    public int Refresh { get; set; }

    /// <summary>Whether the questline's panel marks finished tasks while the player is here.</summary>
    [Key(8), JsonProperty("show_task_completed_messages")]
    public bool ShowTaskCompletedMessages { get; set; } = true;

    /// <summary>Half the height that the camera shows at first; 0 for the usual one.</summary>
    [Key(9), JsonProperty("zoom")]
    public int Zoom { get; set; }

    /// <summary>A new list of all: floors, what lies on them, objects, fog.</summary>
    public List<TokenLocationObject> GetAllTokenObjects() => [.. FloorsList, .. TopFloorsList, .. ObjectsList, .. FOWDecorList];

    protected override string ToStringWithoutParenthesis(EToString flags) => base.ToStringWithoutParenthesis(flags)
        .AddProperty("objects", ObjectsList.Count, flags)
        .AddProperty("floors", FloorsList.Count, flags)
        .AddProperty("topfloors", TopFloorsList.Count, flags)
        .AddProperty("size", Size, flags) ?? "";
}

/// <summary>An object where the location begins with it.</summary>
[MessagePackObject]
public sealed class TokenLocationObject : TokenBase
{
    /// <summary>Config path of its kind.</summary>
    [Key(0), JsonProperty("object")]
    public string Path { get; set; } = "";

    /// <summary>The nearest cell of its footprint, which reaches from there along x and y.</summary>
    [Key(1), JsonProperty("position"), JsonConverter(typeof(Vector2IntConverter))]
    public Vector2IntSys Position { get; set; } = Vector2IntSys.Zero;

    [Key(2), JsonProperty("flip")]
    public bool Flip { get; set; }

    protected override string ToStringWithoutParenthesis(EToString flags) => base.ToStringWithoutParenthesis(flags)
        .AddProperty("object", Path, flags).AddProperty("position", Position, flags).AddProperty("flip", Flip, flags) ?? "";
}

/// <summary>What shows behind a location.</summary>
[MessagePackObject]
public sealed class TokenLocationBackground : TokenBase
{
    private const string UniformFilling = "uniform";

    /// <summary>A picture that fills everything.</summary>
    [Key(0), JsonProperty(UniformFilling)]
    public string? Uniform { get; set; }

    [IgnoreMember]
    public string? Name => Uniform.IsFilled() ? Uniform : null;

    [IgnoreMember]
    public string? Filling => Uniform.IsFilled() ? UniformFilling : null;

    protected override string ToStringWithoutParenthesis(EToString flags) => $"{Filling}: {Name}";
}
