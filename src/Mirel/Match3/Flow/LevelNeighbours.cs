using Kernova.Analytics;
using Match3.ECS.Listeners;
using Match3.Windows;

namespace Match3.Infrastructure;

/// <summary>
/// The features around a level. Each puts its own answer in here; until then nobody answers.
/// </summary>
public static class LevelNeighbours
{
    static LevelNeighbours() => Reset();

    public static ILevelWindows Windows { get; set; }

    public static ILevelDisplay Display { get; set; }

    public static ILevelGuide Guide { get; set; }

    public static ILevelBoosters Boosters { get; set; }

    public static ILevelStages Stages { get; set; }

    public static IStageQuests Quests { get; set; }

    public static ILevelReactions Reactions { get; set; }

    public static IMagicScroll MagicScroll { get; set; }

    public static ILevelBonuses Bonuses { get; set; }

    public static void Reset()
    {
        var nobody = new Nobody();
        (Windows, Display, Guide, Boosters) = (new LevelWindows(), ILevelDisplay.None, new LevelGuide(), new InGameBoostersController());
        (Stages, Quests, Reactions, MagicScroll, Bonuses) = (nobody, nobody, nobody, nobody, nobody);
    }

    private sealed class Nobody : ILevelStages, IStageQuests, ILevelReactions, IMagicScroll, ILevelBonuses;
}

/// <summary>The windows around a level. Each answers once.</summary>
public interface ILevelWindows
{
    /// <summary>The player is choosing boosters for a level.</summary>
    bool IsStartOpen => false;

    /// <param name="chosen">Boosters that are chosen already.</param>
    /// <param name="isAfterLoss">The last attempt was lost and has cost a life.</param>
    /// <param name="onAnswer">With the boosters for the next attempt; null when the player leaves.</param>
    void ShowStart(M3Level level, BOOSTER_TYPE[] chosen, bool isAfterLoss, Action<BOOSTER_TYPE[]?> onAnswer);

    void ShowWin(M3Level level, Action onClosed);

    /// <summary>More moves for crystals.</summary>
    /// <param name="onAnswer">Whether the player takes them, and whether a warning of what else would be lost came before.</param>
    void ShowAddMoves(int count, int price, List<TokenReward>? rewards, Action<bool, bool> onAnswer) => onAnswer(false, false);

    /// <summary>Offers a booster for the last life.</summary>
    void SuggestBooster(M3Level level, Action<BOOSTER_TYPE?> onAnswer) => onAnswer(null);

    /// <summary>There is no life to play with.</summary>
    /// <param name="lostLevel">The level that took the last one; null when the player wants to begin one.</param>
    void ShowLives(string? lostLevel, Action onClosed);

    /// <summary>No level is left.</summary>
    void ShowEnd(TokenEndLevelsMessage message);
}

/// <summary>What stands beside the board.</summary>
public interface ILevelDisplay
{
    static ILevelDisplay None { get; } = new NoDisplay();

    /// <summary>Seconds until all that flies to the counters has arrived.</summary>
    float TimeToFlyingsArrive => 0;

    void SubscribeListeners() { }

    void SelectWand(bool isSelected) { }

    void UnlockWandFromTutorial() { }

    void ToggleButtons(bool isInteractable) { }

    void ToggleCoinsTarget() { }

    void ShowBonusTime() { }

    /// <summary>The coins of the level fly to the piggy bank.</summary>
    void CollectLevelRewardCoins() { }

    /// <summary>Counts have changed.</summary>
    void UpdateSection() { }

    private sealed class NoDisplay : ILevelDisplay;
}

/// <summary>Leads the player into a level.</summary>
public interface ILevelGuide
{
    /// <summary>Cells that the guide needs as they are.</summary>
    IReadOnlyCollection<IntVector2> GetUsedCells(M3Level level) => [];

    /// <summary>Ends by starting gameplay.</summary>
    void ShowStartInfo(Match3Controller controller, M3Level level);
}

/// <summary>The boosters that the player owns.</summary>
public interface ILevelBoosters
{
    bool AllM3BoostersAreLocked { get; }

    /// <param name="isDebug">Unlocks them all.</param>
    void UpdateUnlock(bool isDebug);

    void SpendBooster(BOOSTER_TYPE booster);

    /// <summary>What was won or bought during the level comes on the board.</summary>
    void AddOnBoard();

    /// <summary>Keeps a booster ready that the player may buy.</summary>
    /// <param name="place">Shows it now; it flies from there.</param>
    void Prepare(TokenReward reward, Area place, bool allowBoosterSpawnPoints = false);

    /// <summary>Those that were kept ready are not wanted.</summary>
    void Clear();

    /// <summary>The board has found a place.</summary>
    /// <param name="delay">Seconds until it lies there.</param>
    void OnInGameBoosterPrepared(ECS.BoosterType booster, IntVector2 cell, float delay);

    void OnInGameBoosterPrepareFailed(ECS.BoosterType booster, float delay);
}

/// <summary>Objects of a place that take several levels in a row.</summary>
public interface ILevelStages
{
    /// <summary>The level that was just won is not the last one.</summary>
    bool CurrentTaskHasUncompletedStages => false;

    /// <summary>Of the object whose level is being played; null when no object has asked for it.</summary>
    MultitaskSession? CurrentSession => null;

    /// <summary>How many levels of the object have been won.</summary>
    int GetStage(LocationObject obj) => 0;

    /// <param name="obj">Null when no object has asked for the level.</param>
    void SetActiveTarget(LocationObject? obj) { }

    /// <summary>Lets the current object ask for its next level.</summary>
    /// <returns>False when it is gone or asks for none.</returns>
    bool StartNextStage() => false;

    /// <summary>The current object gets no result.</summary>
    void FailCurrentScript() { }
}

/// <summary>The quests whose tasks ask for objects that take several levels.</summary>
public interface IStageQuests
{
    /// <summary>Name of the first active quest of the place on screen.</summary>
    string? ActiveQuest => null;

    /// <summary>The first open task of the active quest that points at the object.</summary>
    IStageTask? FindOpenTask(LocationObject obj) => null;

    /// <summary>An object that takes several levels has got one of them.</summary>
    void ReportStage(MultitaskSession session) { }
}

public interface IStageTask
{
    event Action Completed;

    /// <summary>In its quest; null without a config.</summary>
    int? Id { get; }

    /// <summary>As the player reads it.</summary>
    string Title { get; }

    TokenLibObject? Icon { get; }

    /// <summary>Null when it is not in this place.</summary>
    LocationObject? Target { get; }
}

/// <summary>The people of a place have something to say about a level.</summary>
public interface ILevelReactions
{
    /// <summary>The player has seen the result.</summary>
    void M3LevelComplete(string level, bool isWin) { }
}

/// <summary>A live event that grows with each level won in a row.</summary>
public interface IMagicScroll
{
    /// <summary>Its level; 0 when there is nothing to lose.</summary>
    int Progress => 0;

    /// <summary>The player has given it up.</summary>
    void ResetProgress() { }

    void FillTrackingData(AnalyticsDataVO data) { }
}

/// <summary>What the coins of a level can go into besides the player's purse.</summary>
public interface ILevelBonuses
{
    /// <summary>They go into the piggy bank during play.</summary>
    bool CollectCoinsAtGametime => false;

    /// <summary>A board is there.</summary>
    void Begin(ListenersHolder board) { }

    /// <summary>The level is over, and its window comes.</summary>
    void OnGameComplete() { }

    /// <summary>The player gives up what has been gathered over several levels.</summary>
    void Reset() { }

    /// <summary>The player leaves the board, and what it has gathered.</summary>
    void End() { }
}
