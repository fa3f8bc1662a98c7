using Match3;

namespace UI.Setup.Match3;

/// <summary>The level's targets, and the player's boosters to choose from. After a lost attempt it also shows the loss.</summary>
public sealed class Match3Start(M3Level level, Action<bool, BOOSTER_TYPE[]?> callback, BOOSTER_TYPE[]? selectedBoosters, bool isLoseWindow) : AbstractWindow
{
    public M3Level Level { get; } = level;

    /// <summary>Told once whether the player starts, and with which boosters.</summary>
    public Action<bool, BOOSTER_TYPE[]?> Callback { get; } = callback;

    public BOOSTER_TYPE[] SelectedBoosters { get; } = selectedBoosters ?? [];

    public bool IsLoseWindow { get; } = isLoseWindow;

    public static Match3Start Create(M3Level level, Action<bool, BOOSTER_TYPE[]?> callback, BOOSTER_TYPE[]? selectedBoosters, bool isLoseWindow) =>
        new(level, callback, selectedBoosters, isLoseWindow);
}

/// <summary>What a won level has brought. The player has it already.</summary>
public sealed class Match3Win(int coinsAmount, int energyAmount, Action? callback, bool showStageUpAnimation) : AbstractWindow
{
    /// <summary>In crystals.</summary>
    public int CoinsAmount { get; } = coinsAmount;

    public int EnergyAmount { get; } = energyAmount;

    /// <summary>The player goes on. The window is still closing then.</summary>
    public Action? Callback { get; } = callback;

    /// <summary>An object that takes several levels shows how many it has.</summary>
    public bool ShowStageUpAnimation { get; } = showStageUpAnimation;

    public static Match3Win Create(int coinsAmount, int energyAmount, Action? callback, bool showStageUpAnimation) =>
        new(coinsAmount, energyAmount, callback, showStageUpAnimation);
}

/// <summary>More moves for crystals, when there is none left.</summary>
public sealed class Match3AddMoves(int movesCount, int priceInCrystals, Action<bool, bool> callback, List<TokenReward>? additionalRewards) : AbstractWindow
{
    public int MovesCount { get; } = movesCount;

    public int PriceInCrystals { get; } = priceInCrystals;

    /// <summary>Boosters that come with the moves.</summary>
    public List<TokenReward> AdditionalRewards { get; } = additionalRewards ?? [];

    /// <summary>Told once whether the player buys, and whether more than the level was at stake.</summary>
    public Action<bool, bool> Callback { get; } = callback;

    public static Match3AddMoves Create(int movesCount, int priceInCrystals, Action<bool, bool> callback, List<TokenReward>? additionalRewards) =>
        new(movesCount, priceInCrystals, callback, additionalRewards);
}

/// <summary>The player wants to leave a level that has begun.</summary>
public sealed class Match3Pause : AbstractWindow
{
    public static Match3Pause Create() => new();
}

/// <summary>The player's lives, and ways to more of them.</summary>
public sealed class Lives(Action? callback, string? lostLevelName) : AbstractWindow
{
    /// <summary>The window has closed, whatever the player did.</summary>
    public Action? Callback { get; } = callback;

    /// <summary>The level that took the last life.</summary>
    public string? LostLevelName { get; } = lostLevelName;

    public static Lives Create(Action? callback) => new(callback, null);

    public static Lives CreateOnLoseOutOfLives(string levelName) => new(null, levelName);
}

/// <summary>Tells what levels are good for.</summary>
public sealed class Info(Action? onAccept, bool isNotEnoughStars) : AbstractWindow
{
    public Action? OnAccept { get; } = onAccept;

    public bool IsNotEnoughStars { get; } = isNotEnoughStars;

    public override string WindowTitle => Localization.String(IsNotEnoughStars ? "match3.info.not_enough_stars.title" : "match3.info.title");

    public static Info Create(Action? onAccept, bool isNotEnoughStars) => new(onAccept, isNotEnoughStars);
}

/// <summary>A booster for the last life.</summary>
public sealed class BoostersSuggestion(LevelConfig? level, Action<BOOSTER_TYPE> onUserClosed) : AbstractWindow
{
    public LevelConfig? Level { get; } = level;

    /// <summary>With the booster that the player takes, or none.</summary>
    public Action<BOOSTER_TYPE> OnUserClosed { get; } = onUserClosed;

    public static BoostersSuggestion Create(LevelConfig? level, Action<BOOSTER_TYPE> onUserClosed) => new(level, onUserClosed);
}

/// <summary>A button that asks to be pressed.</summary>
public sealed class ButtonTutorial(Action? action) : AbstractWindow
{
    public Action? Action { get; } = action;

    public static ButtonTutorial Create(Action? endAction) => new(endAction);
}
