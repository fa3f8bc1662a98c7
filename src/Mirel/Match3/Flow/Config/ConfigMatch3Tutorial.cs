namespace Match3.Infrastructure;

/// <summary>What levels teach, and which of them make exceptions for that.</summary>
public sealed class ConfigMatch3Tutorial() : JConfigInstance<ConfigMatch3Tutorial>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "match3/tutorial";

    public static ConfigMatch3Tutorial Instance => GetInstance(CONFIG_PATH);

    /// <summary>By level.</summary>
    [JsonProperty("tutorial")]
    public Dictionary<string, List<TokenTutorialStep>>? Tutorial { get; set; }

    /// <summary>Levels that can't be given up.</summary>
    [JsonProperty("unloose_levels")]
    public List<string>? UnlooseLevels { get; set; }

    [JsonProperty("levels_no_bonustime")]
    public List<string>? LevelsWithoutBonusTime { get; set; }

    /// <summary>How often a level's tutorial is shown.</summary>
    [JsonProperty("tutorial_repeats")]
    public Dictionary<string, int>? TutorialRepeats { get; set; }

    /// <summary>Levels whose tutorial leaves the display around the board bright.</summary>
    [JsonProperty("tutorial_unfaded_hud")]
    public List<string>? TutorialUnfadedHud { get; set; }

    public static bool IsUnlooseLevel(M3Level? level) => IsIn(Instance.UnlooseLevels, level);

    public static bool IsLevelWithoutBonustime(M3Level? level) => IsIn(Instance.LevelsWithoutBonusTime, level);

    public List<TokenTutorialStep>? GetLevelTutorial(string levelName) => Tutorial?.GetValueOrDefault(levelName);

    public int GetLevelTutorialRepeats(string levelName) => TutorialRepeats?.GetValueOrDefault(levelName, 1) ?? 1;

    private static bool IsIn(List<string>? levels, M3Level? level) => level is not null && levels?.Contains(level.Name) == true;
}
