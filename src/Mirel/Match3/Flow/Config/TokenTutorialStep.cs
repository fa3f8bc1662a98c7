using Kernova.Utils.Math;

namespace Match3.Infrastructure;

/// <summary>Something of the display around the board that a tutorial can point at.</summary>
public enum SelectableElement
{
    None = 0,
    Target1 = 1,
    Target2 = 2,
    Target3 = 3,
    Target4 = 4,
    Tool1 = 5,
    Tool2 = 6,
    Tool3 = 7,
    Tool4 = 8,
    ObjectivesPanel = 9,
}

/// <summary>One step of a level's tutorial. Cells are [column, row], row 0 at the top.</summary>
public sealed class TokenTutorialStep : TokenBase
{
    /// <summary>Key of what the character says at its usual place.</summary>
    [JsonProperty("say")]
    public string? DefaultHelpPhrase { get; set; }

    [JsonProperty("say_at_position")]
    public string? PositionedHelpPhrase { get; set; }

    [JsonProperty("say_position"), JsonConverter(typeof(Vector2IntConverter))]
    public Vector2IntSys HelpPhrasePosition { get; set; }

    /// <summary>Seconds before the next step.</summary>
    [JsonProperty("wait_after_step")]
    public float WaitAfterStepTime { get; set; }

    /// <summary>How many moves the player makes freely.</summary>
    [JsonProperty("wait_for_turns")]
    public int WaitForTurns { get; set; }

    /// <summary>Picture of who speaks.</summary>
    [JsonProperty("character")]
    public string? SayingCharacter { get; set; }

    /// <summary>Seconds after which the step does by itself what the player should do.</summary>
    [JsonProperty("wait")]
    public int WaitTime { get; set; }

    /// <summary>Cells that stay bright.</summary>
    [JsonProperty("nodes")]
    public List<List<int>>? Nodes { get; set; }

    /// <summary>The swap to show: from the first cell to the second.</summary>
    [JsonProperty("swipe")]
    public List<List<int>>? Swipe { get; set; }

    /// <summary>The cell to use the selected tool on.</summary>
    [JsonProperty("touch")]
    public List<int>? Touch { get; set; }

    [JsonProperty("double_touch")]
    public List<int>? DoubleTouch { get; set; }

    [JsonProperty("circle")]
    public List<int>? Circle { get; set; }

    [JsonProperty("gui")]
    public SelectableElement Gui { get; set; }

    /// <summary>There is nothing to show: the player plays at once.</summary>
    [JsonIgnore]
    public bool IsOnlyFreeMoves => WaitForTurns > 0 && Swipe is null && Touch is null && DoubleTouch is null && DefaultHelpPhrase is null
        && PositionedHelpPhrase is null && Gui == SelectableElement.None;
}
