using MessagePack;

namespace Mirel.Travel;

/// <summary>What loading screens tell, for each way through the game.</summary>
[MessagePackObject]
public sealed class JConfigLoading() : JConfigPure(CONFIG_NAME, logging: false)
{
    public const string CONFIG_NAME = "rules/loading";

    [Key(0), JsonProperty("loading_images")]
    public List<string> LoadingImages { get; set; } = [];

    /// <summary>Keys of texts.</summary>
    [Key(1), JsonProperty("tips")]
    public List<string> Tips { get; set; } = [];

    [Key(2), JsonProperty("default_progressbar")]
    public TokenProgressBar? DefaultProgressBar { get; set; }

    /// <summary>Before the first place of a new player.</summary>
    [Key(3), JsonProperty("init")]
    public TokenLoadingScreenVisual? InitScreen { get; set; }

    /// <summary>The first one that fits counts.</summary>
    [Key(4), JsonProperty("custom")]
    public List<TokenLoadingScreenSelection> CustomScreens { get; set; } = [];

    private TokenLoadingScreenVisual DefaultScreen => new() { Images = LoadingImages, Tips = Tips, ProgressBar = DefaultProgressBar };

    /// <param name="location">Its path; "init" at the very first start.</param>
    public TokenLoadingScreenVisual GetVisualConfig(string location)
    {
        if (location.Length > 0 && (GetVisualForLocation(location) ?? GetVisualForQuestline(location)) is { } own)
            return own;
        return ConfigManager.IsReady ? GetVisualForActiveQuestline() ?? DefaultScreen : InitScreen ?? DefaultScreen;
    }

    private TokenLoadingScreenVisual? GetVisualForLocation(string location) =>
        CustomScreens.Find(custom => custom.Locations.Contains(location))?.Screen;

    private TokenLoadingScreenVisual? GetVisualForQuestline(string location)
    {
        string questline = JConfigContentMap.GetQuestlineForLocation(location) ?? ObjectScene.QuestlineFolder + location;
        return CustomScreens.Find(custom => custom.Questlines.Contains(questline))?.Screen;
    }

    private TokenLoadingScreenVisual? GetVisualForActiveQuestline() =>
        CustomScreens.Find(static custom => custom.Questlines.Exists(TravelNeighbours.Course.ActiveQuestlines.Contains))?.Screen;
}

/// <summary>A loading screen, and the places or questlines that it belongs to.</summary>
[MessagePackObject]
public sealed class TokenLoadingScreenSelection : TokenBase
{
    [Key(0), JsonProperty("locations")]
    public List<string> Locations { get; set; } = [];

    [Key(1), JsonProperty("questlines")]
    public List<string> Questlines { get; set; } = [];

    [Key(2), JsonProperty("screen")]
    public TokenLoadingScreenVisual? Screen { get; set; }
}

[MessagePackObject]
public sealed class TokenLoadingScreenVisual
{
    [Key(0), JsonProperty("images")]
    public List<string> Images { get; set; } = [];

    /// <summary>Keys of texts.</summary>
    [Key(1), JsonProperty("tips")]
    public List<string> Tips { get; set; } = [];

    [Key(2), JsonProperty("progressbar")]
    public TokenProgressBar? ProgressBar { get; set; }

    /// <summary>Until the next tip; 0 for none.</summary>
    [Key(3), JsonProperty("switch_tips_duration"), JsonConverter(typeof(TimespanToSecondsConverter))]
    public int SwitchTipsSeconds { get; set; }

    /// <summary>The general tips count as well.</summary>
    [Key(4), JsonProperty("use_default_tips")]
    public bool UseDefaultTips { get; set; }

    /// <summary>The house behind the gates, in place of the questline's.</summary>
    [Key(5), JsonProperty("gates_house")]
    public string? House { get; set; }
}

/// <summary>Another look of the progress bar.</summary>
[MessagePackObject]
public sealed class TokenProgressBar
{
    /// <summary>The one that each loading screen has of its own.</summary>
    public const string DefaultName = "default_progressbar";

    public static readonly Color DefaultColor = Color.Parse("#4582b5");

    [Key(0), JsonProperty("name")]
    public string? CustomName { get; set; }

    [Key(1), JsonProperty("color")]
    public string? HtmlFormatColor { get; set; }

    [IgnoreMember, JsonIgnore]
    public string Name => CustomName.IsFilled() ? CustomName : DefaultName;

    /// <summary>White leaves the pictures as they are painted.</summary>
    [IgnoreMember, JsonIgnore]
    public Color Color => Color.TryParse(HtmlFormatColor, out var color) ? color : DefaultColor;
}
