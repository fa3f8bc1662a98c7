using Match3.ECS;

namespace Match3.Infrastructure;

public static class GameRecordHandler
{
    /// <summary>The game so far with its level and build, as JSON; empty when there is none.</summary>
    public static string GetSerializedDataForTrack() => "";

    /// <summary>Null when there is no such record.</summary>
    public static GameRecordData? LoadGame(string name) => null;
}
