using Kernova.Utils.Files;

namespace Mirel.Story;

/// <summary>A comics from the content server. Its folder holds this file and the pictures.</summary>
public sealed class JConfigComics() : JConfigPure(null, false)
{
    public const string CONFIG_NAME = "comics.json";

    [JsonProperty("width")]
    public float Width { get; private set; }

    [JsonProperty("height")]
    public float Height { get; private set; }

    /// <summary>By number.</summary>
    [JsonProperty("frames")]
    public Dictionary<string, TokenComicsFrame> Frames { get; private set; } = [];

    /// <summary>The screen that it was drawn for.</summary>
    public Vector2 ScreenSize => new(Width, Height);

    public static string GetFolder(string comics) => Path.Combine(Storage.DataFolder, "icons", "comics", comics);

    /// <summary>The one on this device. Null when it isn't there or can't be read.</summary>
    public static JConfigComics? GetConfigForComics(string comics) =>
        IsBareName(comics)
        && Path.Combine(GetFolder(comics), CONFIG_NAME) is var path
        && FileFacade.IsFileExists(path)
        && FileFacade.LoadTextFile(path, out string? text)
            ? JsonCoder.Decode<JConfigComics>(text)
            : null;

    /// <summary>Names come from a server, and must not lead out of the folder.</summary>
    public static bool IsBareName(string? name) => name.IsFilled() && name is not ("." or "..") && name.IndexOfAny(['/', '\\', ':', '\0']) < 0;
}

/// <summary>A picture with a text. Places are those of its screen.</summary>
public sealed class TokenComicsFrame : TokenBase
{
    /// <summary>File of the picture, with its extension.</summary>
    [JsonProperty("image")]
    public string? Image { get; private set; }

    [JsonProperty("image_matrix")]
    public TokenFrameMatrix ImageMatrix { get; private set; } = new();

    [JsonProperty("strings_key")]
    public string? StringsKey { get; private set; }

    [JsonProperty("text_x")]
    public float TextX { get; private set; }

    [JsonProperty("text_y")]
    public float TextY { get; private set; }

    [JsonProperty("text_width")]
    public float TextWidth { get; private set; }

    [JsonProperty("text_height")]
    public float TextHeight { get; private set; }

    [JsonProperty("text_matrix")]
    public TokenFrameMatrix TextMatrix { get; private set; } = new();
}

public sealed class TokenFrameMatrix : TokenBase
{
    [JsonProperty("tx")]
    public float tx { get; private set; }

    [JsonProperty("ty")]
    public float ty { get; private set; }
}
