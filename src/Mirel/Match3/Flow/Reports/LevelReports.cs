using System.Globalization;
using Kernova.Analytics;
using Kernova.UI;
using Match3.Infrastructure;

namespace GameCommands.KontagentCustomEvents;

/// <summary>Also tells what the magic scroll does for the player, or did until now.</summary>
public abstract class AbstractTrackWithScrollCommand : AbstractTrackCommand
{
    protected override void Track(CustomEventVO? evtVO, AnalyticsGameDataVO? data)
    {
        data ??= new AnalyticsGameDataVO();
        LevelNeighbours.MagicScroll.FillTrackingData(data);
        base.Track(evtVO, data);
    }
}

public abstract class AbstractTrackMatch3Command(string level, string action) : AbstractTrackWithScrollCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = (action, "content", "match3", level);

    protected static string Describe(LevelEndType endType) => endType switch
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
        switch (source?.SourceType)
        {
            case Match3LevelSource.Enchance:
                data.Location = source.SourceName;
                break;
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
        data["result"] = Describe(stats.endType);
        data["moves"] = stats.madeMoves;
        data["moves_l"] = stats.movesLeft;
        data["time"] = stats.time;
        AddCount("no_moves", stats.noMoves);
        AddCount("tools_magic_wand", stats.tools_magic_wand);
        AddCount("tools_plus_five", stats.tools_plus_five);
        data["booster_2frogs"] = stats.booster_2frogs ? 1 : 0;
        data["booster_bomb_rocket"] = stats.booster_bomb_rocket ? 1 : 0;
        data["booster_rainbow"] = stats.booster_rainbow ? 1 : 0;
        data["target_1"] = stats.target_1.ToString("F2", CultureInfo.InvariantCulture);
        data["target_2"] = stats.target_2.ToString("F2", CultureInfo.InvariantCulture);

        void AddCount(string key, int count)
        {
            if (count > 0)
                data[key] = count;
        }
    }
}

/// <param name="replay">The game's record as JSON.</param>
public sealed class TrackMatch3ReplayCommand(string level, LevelEndType endType, string replay) : AbstractTrackMatch3Command(level, "replay")
{
    protected override void BaseFillData(AnalyticsGameDataVO data) => (data["replay"], data["result"]) = (replay, Describe(endType));

    protected override void CallManagerMethod(CustomEventVO evtVO) => AnalyticFacade.TrackTempEvent(evtVO);
}

/// <summary>The very first level was asked for.</summary>
public sealed class TrackMatch3StartClickCommand : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ("click", "ui", "match3_button");
}

/// <summary>More moves were offered.</summary>
public sealed class TrackMatch3PlusFiveCommand(string level, int attempt) : AbstractTrackWithScrollCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3, evtVO.eventValue) = ("open", "ui", "match3", "plus_five", attempt);

    protected override void BaseFillData(AnalyticsGameDataVO data) => data.SubSource = level;
}

/// <summary>What the player did when a lost level was about to cost more than a life.</summary>
public sealed class TrackM3ConfirmScrollBuffLoseCommand(UserAction action, string level) : AbstractTrackWithScrollCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ($"{action}", "ui", "scroll_bonus", level);
}

/// <summary>The player was led through what a level teaches.</summary>
public sealed class TrackMatch3TutorialViewedCommand(string level) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ("tutorial_viewed", "ui", "match3");

    protected override void BaseFillData(AnalyticsGameDataVO data) => data.SubSource = level;
}
