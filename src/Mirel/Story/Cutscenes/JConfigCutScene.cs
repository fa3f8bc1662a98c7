namespace Mirel.Story;

public enum CutsceneType
{
    /// <summary>Bubbles over those who are in the location.</summary>
    TalkProcess = 0,

    /// <summary>A talk between two persons.</summary>
    DialogWindow = 1,
}

/// <summary>A scene that needs no script: somebody says something, and the player may get something for it.</summary>
public sealed class JConfigCutScene() : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "cutscenes/";

    [JsonProperty("comment")]
    public string? Comment { get; private set; }

    [JsonProperty("config")]
    public TokenCutsceneConfig? Config { get; private set; }

    /// <summary>It is in season.</summary>
    public bool IsAvailable => Config?.Available?.Check() ?? true;
}

public sealed class TokenCutsceneConfig : TokenBase
{
    [JsonProperty("available")]
    public TokenAvailability? Available { get; private set; }

    /// <summary>Who takes part, by the name that the messages use.</summary>
    [JsonProperty("icons")]
    public Dictionary<string, TokenCutsceneIcon> Icons { get; private set; } = [];

    [JsonProperty("messages")]
    public List<TokenStateMessages> Messages { get; private set => field = value ?? []; } = [];

    [JsonProperty("type")]
    public CutsceneType Type { get; private set; }

    /// <summary>Sent at the end.</summary>
    [JsonProperty("dispatch")]
    public List<TokenTaskDispatch> Dispatch { get; private set => field = value ?? []; } = [];

    /// <summary>Granted at the end.</summary>
    [JsonProperty("drop")]
    public List<TokenDropGroup> Drop { get; private set => field = value ?? []; } = [];
}
