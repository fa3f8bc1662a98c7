namespace GameCommands.KontagentCustomEvents;

/// <summary>Who has asked for a level; reported by number.</summary>
public enum Match3LevelSource
{
    Enchance = 0,
    LocationObject = 1,
    GlobalMapHouse = 2,
    GlobalMapObstacle = 3,
    GlobalPlay = 4,
    Scripting = 5,
    CheatPanel = 6,
}

public sealed record TrackParams(Match3LevelSource SourceType, string? SourceName = null, string? SubSourceName = null);
