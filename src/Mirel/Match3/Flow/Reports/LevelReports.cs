/*
 * Builds the analytics events around a match-3 level, from the first click to the finish, the
 * replay and the purchases. Each command names its event and subtypes in BaseFillEventVO and adds
 * details in BaseFillData. Start and finish share a base that reports lives, booster stock and
 * scroll data before their own keys. Those balances are read when the data is filled, while level,
 * result and source come in through the constructors.
 */
using System.Globalization;
using Kernova.Analytics;
using KontagentCustomEvents;
using Match3;

namespace GameCommands.KontagentCustomEvents;

/// <summary>An attempt begins or ends. Tells what the player has to play with.</summary>
public abstract class AbstractTrackMatch3Command(string level, string action) : AbstractTrackCommand
{
    /// <summary>
    /// The keys don't follow the enum's names: balance_tools_wind, for one, counts OVEN_BREAKER. An
    /// entry added here appears in both the start and the finish event.
    /// </summary>
    private static readonly (string Key, BOOSTER_TYPE Booster)[] Stock =
    [
        ("balance_tools_fire", BOOSTER_TYPE.SINGLE_BREAKER),
        ("balance_tools_lightning", BOOSTER_TYPE.COLUMN_BREAKER),
        ("balance_tools_wave", BOOSTER_TYPE.ROW_BREAKER),
        ("balance_tools_wind", BOOSTER_TYPE.OVEN_BREAKER),
        ("balance_boosters_2frogs", BOOSTER_TYPE.BEGIN_2FROGS_BREAKER),
        ("balance_boosters_bomb_rocket", BOOSTER_TYPE.BEGIN_BOMB_ROCKET_BREAKER),
        ("balance_boosters_rainbow", BOOSTER_TYPE.BEGIN_RAINBOW_BREAKER),
    ];

    /// <summary>
    /// Only the action tells a start from a finish; the level goes into subtype3.
    /// </summary>
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = (action, "content", "match3", level);

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        data["balance_lives"] = PortfolioManager.Instance.LivesAmount;
        foreach (var (key, booster) in Stock)
            data[key] = Boosters.GetBoosterAmount(booster);
        // The scroll writes its own keys into the same data.
        LevelNeighbours.MagicScroll.FillTrackingData(data);
    }
}

public static class TrackMatch3Helper
{
    /// <summary>
    /// A value outside the three gives "unknown_state" instead of an exception. Finish and replay
    /// both use this mapping, so their results carry the same words.
    /// </summary>
    public static string LevelEndTypeToTrackString(LevelEndType endType) => endType switch
    {
        LevelEndType.Win => "success",
        LevelEndType.Lose => "failure",
        LevelEndType.Cancel => "cancel",
        _ => "unknown_state",
    };
}

public sealed class TrackMatch3StartCommand(string level, TrackParams? source) : AbstractTrackMatch3Command(level, "start")
{
    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        base.BaseFillData(data);
        // Without a source the value is null and no case matches, so only the shared data is sent.
        // GlobalPlay and Scripting add nothing either.
        switch (source?.SourceType)
        {
            case Match3LevelSource.Enchance:
                data.Location = source.SourceName;
                break;
            // An object needs two names: SourceName goes out as the location and SubSourceName as
            // the object in it.
            case Match3LevelSource.LocationObject:
                data.Location = source.SourceName;
                data["object"] = source.SubSourceName;
                break;
            case Match3LevelSource.GlobalMapHouse:
                data["house"] = source.SourceName;
                break;
            case Match3LevelSource.GlobalMapObstacle:
                data["obstacle"] = source.SourceName;
                break;
            // The names in the source are ignored here; a fixed word marks the level as opened
            // from the panel.
            case Match3LevelSource.CheatPanel:
                data.Source = "cheat_panel";
                break;
        }
    }
}

public sealed class TrackMatch3FinishCommand(string level, Match3LevelStats stats) : AbstractTrackMatch3Command(level, "finish")
{
    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        // The shared balances come first, then the outcome of the attempt.
        base.BaseFillData(data);
        data["result"] = TrackMatch3Helper.LevelEndTypeToTrackString(stats.endType);
        data["moves"] = stats.madeMoves;
        data["moves_l"] = stats.movesLeft;
        data["time"] = stats.time;
        // These three keys are set only for counts above zero, so a missing key means none. The
        // booster flags below are written each time, as 1 or 0.
        AddCount("no_moves", stats.noMoves);
        AddCount("tools_magic_wand", stats.tools_magic_wand);
        AddCount("tools_plus_five", stats.tools_plus_five);
        data["booster_2frogs"] = stats.booster_2frogs ? 1 : 0;
        data["booster_bomb_rocket"] = stats.booster_bomb_rocket ? 1 : 0;
        data["booster_rainbow"] = stats.booster_rainbow ? 1 : 0;
        // Two decimals with a point, whatever the device's culture: 0.5 becomes "0.50". A target
        // that is null passes null on.
        data["target_1"] = stats.target_1?.ToString("F2", CultureInfo.InvariantCulture);
        data["target_2"] = stats.target_2?.ToString("F2", CultureInfo.InvariantCulture);

        void AddCount(string key, int count)
        {
            if (count > 0)
                data[key] = count;
        }
    }
}

/// <param name="replay">The game's record as JSON.</param>
public sealed class TrackMatch3ReplayCommand(string level, LevelEndType endType, string replay) : AbstractTempTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ("replay", "content", "match3", level);

    /// <summary>
    /// The JSON goes out unchanged, next to the result.
    /// </summary>
    protected override void BaseFillData(AnalyticsGameDataVO data) =>
        (data["replay"], data["result"]) = (replay, TrackMatch3Helper.LevelEndTypeToTrackString(endType));
}

/// <summary>The very first level was asked for.</summary>
public sealed class TrackMatch3StartClickCommand : AbstractTrackCommand
{
    /// <summary>
    /// No level is passed in, so subtype3 stays unset.
    /// </summary>
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ("click", "ui", "match3_button");
}

/// <summary>More moves were offered.</summary>
public sealed class TrackMatch3PlusFiveCommand(string level, int attempt) : AbstractTrackCommand
{
    /// <summary>
    /// The attempt number travels as the event's value. Since "plus_five" takes subtype3, the level
    /// is sent as SubSource instead.
    /// </summary>
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3, evtVO.eventValue) = ("open", "ui", "match3", "plus_five", attempt);

    protected override void BaseFillData(AnalyticsGameDataVO data) => data.SubSource = level;
}

/// <summary>What the player did when a lost level was about to cost more than a life.</summary>
public sealed class TrackM3ConfirmScrollBuffLoseCommand(UserAction action, string level) : AbstractTrackCommand
{
    /// <summary>
    /// The event is named after the enum member, so renaming a member of UserAction renames the
    /// event too.
    /// </summary>
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ($"{action}", "ui", "scroll_bonus", level);

    /// <summary>
    /// Shows the scroll's state as it is when the data is filled.
    /// </summary>
    protected override void BaseFillData(AnalyticsGameDataVO data) => LevelNeighbours.MagicScroll.FillTrackingData(data);
}

/// <summary>The player was led through what a level teaches.</summary>
public sealed class TrackMatch3TutorialViewedCommand(string level) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ("tutorial_viewed", "ui", "match3");

    /// <summary>
    /// The level is found in SubSource, as with the offer of more moves, and not in subtype3.
    /// </summary>
    protected override void BaseFillData(AnalyticsGameDataVO data) => data.SubSource = level;
}

/// <summary>Crystals were paid for something in a level, or for the lives to play one.</summary>
public class TrackMatch3SpendCurrencyCommand(TokenCachedCurrency spend, string subject, string subsubject)
    : TrackSpendCurrencyCommand(spend, new PaymentSource("match3", ObjectScene.CurrentM3Level?.Name ?? "", subject, subsubject));

/// <param name="isAfterLostBuffAlert">The player was warned of what else would be lost.</param>
public sealed class TrackMatch3MovesPurchaseCommand(TokenCachedCurrency spend, string subject, string subsubject, bool isAfterLostBuffAlert)
    : TrackMatch3SpendCurrencyCommand(spend, subject, subsubject)
{
    /// <summary>
    /// The base runs last here, unlike in start and finish: the warning flag and scroll data are
    /// already in place when the spending data is added. Keep the keys distinct, or the later write
    /// decides.
    /// </summary>
    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        data["after_warn"] = isAfterLostBuffAlert ? 1 : 0;
        LevelNeighbours.MagicScroll.FillTrackingData(data);
        base.BaseFillData(data);
    }
}
