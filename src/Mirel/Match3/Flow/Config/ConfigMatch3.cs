using MessagePack;

namespace Match3.Infrastructure;

/// <summary>The rules of the match-3 game as a whole.</summary>
[MessagePackObject]
public sealed class ConfigMatch3() : JConfigInstance<ConfigMatch3>(CONFIG_PATH)
{
    public const string CONFIG_PATH = "match3/config";
    public const int DEFAULT_ADD_MOVES_COUNT = 5;
    public const int DEFAULT_ADD_MOVES_PRICE = 100;

    [IgnoreMember]
    public static ConfigMatch3 Instance => GetInstance(CONFIG_PATH);

    [Key(0), JsonProperty("lives")]
    public TokeLives Lives { get; set => field = value ?? new(); } = new();

    [Key(1), JsonProperty("level_reward")]
    public TokenLevelReward LevelReward { get; set => field = value ?? new(); } = new();

    /// <summary>What must have happened before a booster can be used. What has happened leaves the list.</summary>
    [Key(2), JsonProperty("booster_activation_events")]
    public Dictionary<BOOSTER_TYPE, List<TokenEvent>>? BoosterUnlockActivationEvents { get; set; }

    /// <summary>One offer for each purchase in a level; the last one repeats.</summary>
    [Key(3), JsonProperty("add_moves")]
    public List<TokenAddMoves>? AddMoves { get; set; }

    /// <summary>The main screen has one button to play.</summary>
    [Key(4), JsonProperty("use_single_button")]
    public bool UseSingleButton { get; set; }

    /// <summary>Path of other view templates for the board.</summary>
    [Key(5), JsonProperty("visual_config")]
    public string? VisualConfigName { get; set; }

    /// <summary>The board fades out at the end of a level.</summary>
    [Key(6), JsonProperty("use_board_fade")]
    public bool UseBoardFade { get; set; }

    [Key(7), JsonProperty("use_wallpapers")]
    public bool UseWallpapersLoadingScreen { get; set; }

    [Key(8), JsonProperty("show_ilvie_on_start")]
    public bool ShowIlvieOnStart { get; set; }

    /// <summary>A level that was begun stays as it is until it is won.</summary>
    [Key(9), JsonProperty("use_levels_cache")]
    public bool UseLevelsCache { get; set; }

    [Key(10), JsonProperty("non_cached_levels")]
    public List<string> NonCachedLevels { get; set => field = value ?? []; } = [];

    /// <summary>Keys of the texts on locked boosters.</summary>
    [Key(12), JsonProperty("booster_locked_text")]
    public Dictionary<BOOSTER_TYPE, string>? BoosterLockedText { get; set; }

    /// <summary>Which boosters are locked. Those without conditions are left out. What holds now counts as met from then on.</summary>
    /// <param name="isDebug">Unlocks them all.</param>
    public Dictionary<BOOSTER_TYPE, bool> GetBoosterLockStates(bool isDebug)
    {
        var states = new Dictionary<BOOSTER_TYPE, bool>();
        foreach (var (booster, conditions) in BoosterUnlockActivationEvents ?? [])
        {
            ChangeEventContext.CheckActivationEvent(conditions);
            states[booster] = conditions.Count > 0 && !isDebug;
        }
        return states;
    }

    /// <param name="attemptNumber">How many offers the player has taken in this level.</param>
    public TokenAddMoves? GetAddMovesTokenForAttempt(int attemptNumber) =>
        AddMoves is { Count: > 0 } offers ? offers[Math.Min(attemptNumber, offers.Count - 1)] : null;

    public int GetAddMovesCountForAttempt(int attemptNumber) => GetAddMovesTokenForAttempt(attemptNumber)?.Count ?? DEFAULT_ADD_MOVES_COUNT;

    public int GetAddMovesPriceForAttempt(int attemptNumber) => GetAddMovesTokenForAttempt(attemptNumber)?.Price ?? DEFAULT_ADD_MOVES_PRICE;

    public List<TokenReward>? GetAdditionalRewardsForAttempt(int attemptNumber) => GetAddMovesTokenForAttempt(attemptNumber)?.AdditionalRewards;

    public bool NeedCacheLevel(string levelName) => UseLevelsCache && !NonCachedLevels.Contains(levelName);
}
