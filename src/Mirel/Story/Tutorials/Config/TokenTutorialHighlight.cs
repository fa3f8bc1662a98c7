using Kernova.Utils.Math;

namespace Mirel.Tutorial.Configs;

public enum WindowType
{
    /// <summary>Somebody speaks in a corner of the screen.</summary>
    Fixed = 0,

    /// <summary>The bubble points at the target.</summary>
    Floating = 1,

    /// <summary>Only the hand: nothing is darkened.</summary>
    Transparent = 2,
}

/// <summary>What taps do.</summary>
public enum ClickMode
{
    /// <summary>The target can be used, all else can't.</summary>
    Transfer = 0,

    /// <summary>Nothing can be used.</summary>
    Block = 1,

    /// <summary>They reach the game as if nobody led the player.</summary>
    Through = 2,
}

/// <summary>
/// What a state of a tutorial points at, and how. The target is an element of a window or of the main bar, an object of the
/// place by its name or tag, or a cell.
/// </summary>
public sealed class TokenTutorialHighlight : TokenBase
{
    [JsonProperty("window_type"), JsonConverter(typeof(EnumAsStringConverter<WindowType>))]
    public WindowType WindowType { get; private set; }

    [JsonProperty("tile"), JsonConverter(typeof(Vector2IntConverter))]
    public Vector2IntSys? TilePos { get; private set; }

    /// <summary>In cells.</summary>
    [JsonProperty("tile_size"), JsonConverter(typeof(Vector2IntConverter))]
    public Vector2IntSys? TileSize { get; private set; }

    /// <summary>From the target to the tip of the bubble, in units of the interface.</summary>
    [JsonProperty("dialog_offset")]
    public Vector2 DialogOffset { get; private set; }

    [JsonProperty("finger_offset")]
    public Vector2 PointerOffset { get; private set; }

    /// <summary>Moves the whole zone: in the world for things of the place, else in units of a screen of 960 × 640.</summary>
    [JsonProperty("offset")]
    public Vector2 TargetOffset { get; private set; }

    /// <summary>Windows and the main bar lie over it.</summary>
    [JsonProperty("behind_ui")]
    public bool IsBehindUi { get; private set; }

    /// <summary>A <see cref="UI.Tutorial.LayoutVariant"/>; without one the place of the target decides.</summary>
    [JsonProperty("layout_variant")]
    public int? LayoutVariant { get; private set; }

    /// <summary>Greater values make the corners of the bright zone smaller.</summary>
    [JsonProperty("roundness_scale")]
    public float ShadowRoundness { get; private set; } = 1;

    /// <summary>A text key, as <see cref="BubbleTooltip"/>.</summary>
    [JsonProperty("text")]
    public string? BubbleText { get; private set; }

    /// <summary>The second, smaller line.</summary>
    [JsonProperty("tooltip")]
    public string? BubbleTooltip { get; private set; }

    [JsonProperty("finger")]
    public bool UsePointer { get; private set; }

    [JsonProperty("finger_flip")]
    public bool FlipPointer { get; private set; }

    [JsonProperty("camera_focus")]
    public bool NeedCameraFocus { get; private set; }

    [JsonProperty("camera_offset")]
    public Vector2 CameraFocusOffset { get; private set; }

    [JsonProperty("click_mode"), JsonConverter(typeof(EnumAsStringConverter<ClickMode>))]
    public ClickMode ClickMode { get; private set; }

    /// <summary>Key of the window or of the button of the main bar.</summary>
    [JsonProperty("ui_setup")]
    public string? UiSetup { get; private set; }

    /// <summary>Below that window; without it the whole window is meant.</summary>
    [JsonProperty("ui_element_path")]
    public string? UiElementPath { get; private set; }

    /// <summary>That window can't be left by its close button any more.</summary>
    [JsonProperty("ui_lock")]
    public bool NeedUiLock { get; private set; }

    /// <summary>Config path of a kind; the nearest one to the avatar is meant.</summary>
    [JsonProperty("obj")]
    public string? ObjectName { get; private set; }

    [JsonProperty("tag")]
    public string? Tag { get; private set; }

    /// <summary>Who speaks in a <see cref="WindowType.Fixed"/> bubble.</summary>
    [JsonProperty("person")]
    public string CharacterImage { get; private set; } = "avatar";

    [JsonProperty("hide_main_ui")]
    public bool NeedHideHud { get; private set; }

    /// <summary>The hand drags the target to this element of the same window.</summary>
    [JsonProperty("finger_move_to_ui_element_path")]
    public string? PointerMoveToUiElementPath { get; private set; }

    [JsonProperty("finger_move_to_offset")]
    public Vector2 PointerMoveToOffset { get; private set; }

    /// <summary>Of the bright zone, in units of a screen of 960 × 640.</summary>
    [JsonProperty("size")]
    public Vector2 FixedSize { get; private set; }

    [JsonProperty("size_scale")]
    public Vector2 SizeScale { get; private set; }

    public RectSizeProvider GetSizeProvider() => new(FixedSize, SizeScale, TileSize);
}
