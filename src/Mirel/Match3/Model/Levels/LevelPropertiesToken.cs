/*
 * Carries the settings of a level through two formats. MessagePack uses the numbered public
 * properties and the primary constructor, while JSON uses the members with a JsonProperty name.
 * The five numeric settings are text in JSON, so private string properties convert them with Parse
 * and Text, and the public numbers stay out of JSON. The lists stay raw text here, except that
 * GetTargets parses the two targets.
 */
using System.Globalization;
using MessagePack;

namespace Match3;

/// <summary>The settings of a level. Map editors write them all as text; <see cref="LevelConfig"/> reads the lists.</summary>
[MessagePackObject, JsonObject(MemberSerialization.OptIn)]
[method: SerializationConstructor]
public sealed class LevelPropertiesToken(
    int moves,
    int maxCollectibles,
    int coinsWeight,
    int coinsMoreThanTarget,
    int coinsSpawnLives,
    string? gems,
    string? gemsWeight,
    string? lanternsHits,
    string? target1,
    string? target2,
    string? boostersPriority,
    string? music,
    string? background,
    string? hat_1,
    string? hat_2,
    string? hat_3,
    string? hat_4,
    string? gate_keys_weight,
    string? gates_locks) : TokenBase
{
    /// <summary>
    /// Json.NET starts from this empty object and sets what it finds, so an absent number stays 0
    /// and an absent text stays null.
    /// </summary>
    [JsonConstructor]
    public LevelPropertiesToken()
        : this(0, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, null, null, null, null)
    {
    }

    /// <summary>
    /// The key numbers follow the order of the primary constructor's parameters. MessagePack
    /// matches the two by position, so a new setting must be added at the same place in both.
    /// </summary>
    [Key(0)]
    public int MovesCount { get; set; } = moves;

    [Key(1)]
    public int MaxCollectibles { get; set; } = maxCollectibles;

    [Key(2)]
    public int CoinsWeight { get; set; } = coinsWeight;

    [Key(3)]
    public int CoinsMoreThanTarget { get; set; } = coinsMoreThanTarget;

    [Key(4)]
    public int CoinsSpawnLives { get; set; } = coinsSpawnLives;

    /// <summary>Which of the six colours are in play: "1,1,1,1,0,0".</summary>
    [Key(5), JsonProperty("gems")]
    public string? Gems { get; set; } = gems;

    /// <summary>
    /// Paired with Gems by position: the second weight is for colour 2.
    /// </summary>
    [Key(6), JsonProperty("gems_weight")]
    public string? GemsWeight { get; set; } = gemsWeight;

    [Key(7), JsonProperty("gem_lantern_hits")]
    public string? LanternsHits { get; set; } = lanternsHits;

    /// <summary>What to collect, how many, and which colour of gem: "gem,25,3".</summary>
    [Key(8), JsonProperty("target_1")]
    public string? Target1 { get; set; } = target1;

    /// <summary>
    /// Same form as Target1. It may be empty, but null makes GetTargets throw.
    /// </summary>
    [Key(9), JsonProperty("target_2")]
    public string? Target2 { get; set; } = target2;

    [Key(10), JsonProperty("boosters_priority")]
    public string? BoostersPriority { get; set; } = boostersPriority;

    [Key(11), JsonProperty("music")]
    public string? Music { get; set; } = music;

    [Key(12), JsonProperty("background")]
    public string? Background { get; set; } = background;

    /// <summary>What a hat lets go, by weight: "gem:10,coin1:5".</summary>
    [Key(13), JsonProperty("hat_1")]
    public string? Hat1 { get; set; } = hat_1;

    [Key(14), JsonProperty("hat_2")]
    public string? Hat2 { get; set; } = hat_2;

    [Key(15), JsonProperty("hat_3")]
    public string? Hat3 { get; set; } = hat_3;

    [Key(16), JsonProperty("hat_4")]
    public string? Hat4 { get; set; } = hat_4;

    /// <summary>
    /// Paired with Gems by position, like GemsWeight, but may be null.
    /// </summary>
    [Key(17), JsonProperty("gate_keys_weight")]
    public string? GateKeysWeight { get; set; } = gate_keys_weight;

    /// <summary>The locks of each gate: "1:3,2:5".</summary>
    [Key(18), JsonProperty("gates_locks")]
    public string? GatesLocks { get; set; } = gates_locks;

    /// <summary>
    /// JsonProperty makes Json.NET read and write this although it is private. The value itself
    /// lives in MovesCount.
    /// </summary>
    [JsonProperty("moves")]
    private string movesCountParam
    {
        get => Text(MovesCount);
        set => MovesCount = Parse(value);
    }

    [JsonProperty("max_books_on_board")]
    private string maxCollectiblesParam
    {
        get => Text(MaxCollectibles);
        set => MaxCollectibles = Parse(value);
    }

    [JsonProperty("coins_weight")]
    private string coinsWeightParam
    {
        get => Text(CoinsWeight);
        set => CoinsWeight = Parse(value);
    }

    [JsonProperty("coins_more_than_target")]
    private string coinsMoreThanTargetParam
    {
        get => Text(CoinsMoreThanTarget);
        set => CoinsMoreThanTarget = Parse(value);
    }

    [JsonProperty("coins_spawn_lives")]
    private string coinsSpawnLivesParam
    {
        get => Text(CoinsSpawnLives);
        // Limits what JSON brings in: "7" is stored as 3, "-1" as 0.
        set => CoinsSpawnLives = Math.Clamp(Parse(value), 0, 3);
    }

    /// <summary>
    /// Makes new objects on each call, so LevelConfig can overwrite amounts without changing this
    /// token. Targets of type NONE drop out and the rest move up: with an empty first text, the
    /// second target gets index 0.
    /// </summary>
    public LevelTarget[] GetTargets() =>
        [.. new[] { Target1, Target2 }.Select(text => new LevelTarget(text)).Where(target => target.type != Target.NONE)];

    /// <summary>
    /// Never throws: null, "2.5" and numbers too large for an int give 0. LevelText.Number is the
    /// strict counterpart.
    /// </summary>
    public static int Parse(string? moveParam) =>
        int.TryParse(moveParam, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>
    /// Uses the invariant culture, as Parse does, so a written number reads back the same on any
    /// device.
    /// </summary>
    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
