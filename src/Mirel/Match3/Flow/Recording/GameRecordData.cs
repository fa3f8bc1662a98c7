using Mirel.Debuggers;

namespace Match3.ECS;

/// <summary>
/// A recorded game: what it began with, and every action of the player with its tick. Steps are short texts, such as
/// <c>250:3,4-4,4</c> for a swap in tick 250.
/// </summary>
public sealed class GameRecordData
{
    public string LevelName = "";
    public int Seed;
    public int TickRate;
    public long GameStartedTick;

    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public StartBoosters? startBoosters;

    public List<string> Swaps = [];
    public List<string> Deselects = [];
    public List<string> Wands = [];

    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public List<string>? DevTools;

    /// <summary>
    /// What the player got during the level, such as <c>300:Bomb</c>; with a <c>+</c> it comes where the level wants boosters.
    /// Null for nothing.
    /// </summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public List<string>? Boosters;

    /// <summary>Moves that the player got during the level, such as <c>300:5</c>. Null for none.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public List<string>? Moves;

    /// <summary>For people who read the record; a replay takes the level as it is now.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public JConfigTiledLevel? LevelConfig;

    /// <summary>What the board drew from its random numbers.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public string[]? SpiedRandom;

    public RecordEnvironment? Environment;

    /// <summary>Only what the game itself did: without start boosters, level and build.</summary>
    public string WriteForReport() =>
        JsonConvert.SerializeObject(new { LevelName, Seed, TickRate, GameStartedTick, Swaps, Deselects, Wands, DevTools, SpiedRandom });

    /// <summary>The build that made the record.</summary>
    public sealed record RecordEnvironment(string ProjectSHA, string SourcesSHA, string BuildID, string Platform)
    {
        public static RecordEnvironment Current() =>
            new(Choose(BuildInfo.GetProjectSHA(), GitHelper.GetProjectSHA()), Choose(BuildInfo.GetSourcesSHA(), GitHelper.GetSourcesSHA()), BuildInfo.GetName(), System.Environment.OSVersion.Platform.ToString());

        private static string Choose(string built, string working) => built.Length > 0 ? built : working;
    }
}
