using MessagePack;

namespace Mirel.Economy;

/// <summary>What differs between players.</summary>
public enum ESegmentPurpose
{
    Balance = 0,
    Prices = 1,
    Adverts = 2,
    MiniEvents = 3,
    Bank = 4,
}

/// <summary>
/// The groups of players for one purpose. Somebody belongs to the first whose conditions all hold now; it is found anew
/// each time.
/// </summary>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public sealed class JConfigUserSegment(List<TokenSegmentInfo>? segments) : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "rules/segments/";

    private static readonly TokenSegmentAndDifficulty Default = new("default", 1);

    [Key(0), JsonProperty("segments")]
    public List<TokenSegmentInfo>? Segments { get; } = segments;

    public static string SegmentConfigName(ESegmentPurpose purpose) => $"{CONFIG_PATH}segment_{purpose.ToString().ToLowerInvariant()}";

    public static TokenSegmentAndDifficulty ChooseSegment(ESegmentPurpose purpose) => Find(purpose)?.DetermineSegment() ?? Default;

    /// <summary>Keeps a segment that was chosen earlier unless the one of now is easier.</summary>
    public static string? ChooseSegmentIfLessDifficult(ESegmentPurpose purpose, string? currentSegmentName) =>
        Find(purpose) is { } config ? config.ChooseLessDifficult(currentSegmentName) : Default.Segment;

    public TokenSegmentAndDifficulty DetermineSegment()
    {
        if (HasSegments())
            return Segments!.Find(static segment => segment.Check()) ?? Default;
        return Default;
    }

    public string? ChooseLessDifficult(string? currentSegmentName)
    {
        if (!HasSegments())
            return currentSegmentName;
        var determined = DetermineSegment();
        return currentSegmentName.IsFilled() && FindSegment(currentSegmentName) is { } current && current.Difficulty <= determined.Difficulty
            ? currentSegmentName
            : determined.Segment;
    }

    public TokenSegmentInfo? FindSegment(string name)
    {
        var found = Segments?.Find(segment => segment.Segment == name);
        if (found is null)
            Log.Error(this, "Segment", name, " not found in config");
        return found;
    }

    private static JConfigUserSegment? Find(ESegmentPurpose purpose)
    {
        string path = SegmentConfigName(purpose);
        if (ConfigManager.IsConfigExist(path))
            return ConfigManager.GetConfig<JConfigUserSegment>(path);
        Log.Error(typeof(JConfigUserSegment), $"Segments config {path} not found!");
        return null;
    }

    private bool HasSegments()
    {
        if (Segments is null)
            Log.Error(this, "(config.segments == null) in " + Self);
        return Segments is not null;
    }
}

/// <param name="difficulty">Lower is easier.</param>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public class TokenSegmentAndDifficulty(string? segment, float difficulty) : TokenBase
{
    [Key(0), JsonProperty("segment")]
    public string? Segment { get; } = segment;

    [Key(1), JsonProperty("difficulty")]
    public float Difficulty { get; } = difficulty;

    protected override string ToStringWithoutParenthesis(EToString flags) => base.ToStringWithoutParenthesis(flags).AddProperty("segment", Segment, flags) ?? "";
}

[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public sealed class TokenSegmentInfo(string? segment, float difficulty, List<TokenEvent>? parameters) : TokenSegmentAndDifficulty(segment, difficulty)
{
    /// <summary>All must hold.</summary>
    [Key(2), JsonProperty("parameters"), JsonConverter(typeof(SingleOrListConverter<TokenEvent>))]
    public List<TokenEvent>? Parameters { get; } = parameters;

    public bool Check() => ChangeEventContext.FindUnmet(Parameters).Count == 0;
}
