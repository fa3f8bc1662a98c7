namespace Mirel.Persistence;

/// <summary>Never changed in place: a changed setting makes a new record.</summary>
[method: JsonConstructor]
public sealed class TokenSettings(bool? music = null, bool? sound = null, string? lang = null) : TokenBase
{
    public const string PROPERTY_music = "music";
    public const string PROPERTY_sound = "sound";
    public const string PROPERTY_lang = "lang";

    [JsonProperty(PROPERTY_music)]
    public bool Music { get; } = music ?? true;

    [JsonProperty(PROPERTY_sound)]
    public bool Sound { get; } = sound ?? true;

    /// <summary>None until the player has chosen a language.</summary>
    [JsonProperty(PROPERTY_lang)]
    public string? Localization { get; } = lang;

    public override bool Equals(object? obj) =>
        obj is TokenSettings other && (other.Music, other.Sound, other.Localization) == (Music, Sound, Localization);

    public override int GetHashCode() => HashHelper.Combine(Music, Sound, Localization);

    protected override string ToStringWithoutParenthesis(EToString flags) => base.ToStringWithoutParenthesis(flags)
        .AddProperty(PROPERTY_music, Music, flags)
        .AddProperty(PROPERTY_sound, Sound, flags)
        .AddProperty(PROPERTY_lang, Localization, flags) ?? "";
}
