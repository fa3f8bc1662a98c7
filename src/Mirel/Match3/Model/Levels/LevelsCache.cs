using System.Diagnostics.CodeAnalysis;

namespace Match3;

/// <summary>Where level files come from, and which of them a player keeps until they are won.</summary>
public interface ILevelConfigs
{
    /// <summary>Null when there is no such level, or it can't be read.</summary>
    JConfigTiledLevel? GetLevel(string path);

    bool NeedCacheLevel(string levelId);
}

/// <summary>The copies of levels in the player's save.</summary>
public interface ILevelCopies
{
    bool Get(string name, [NotNullWhen(true)] out JConfigTiledLevel? levelData);

    void Set(string name, JConfigTiledLevel levelData);

    void Remove(string name);
}

/// <summary>
/// Gives levels by id. A level that was once started stays as it was, across restarts and updates, until it is won:
/// a copy in the save sees to that.
/// </summary>
public static class LevelsCache
{
    public const string Path = JConfigTiledLevel.CONFIG_PATH;

    private static ILevelConfigs? _configs;
    private static ILevelCopies? _copies;

    private static ILevelConfigs Configs => _configs ?? throw new InvalidOperationException("Call LevelsCache.Connect first.");

    private static ILevelCopies Copies => _copies ?? throw new InvalidOperationException("Call LevelsCache.Connect first.");

    public static void Connect(ILevelConfigs configs, ILevelCopies copies) => (_configs, _copies) = (configs, copies);

    /// <summary>Null when the level doesn't exist.</summary>
    /// <exception cref="InvalidDataException">The level exists, but can't be played.</exception>
    public static LevelConfig? Get(string levelId)
    {
        if (GetKept(levelId) is { } kept)
            return kept;
        if (LoadTiledConfig(levelId) is not { } record)
        {
            Log.Error($"Can not load level data for {levelId}");
            return null;
        }
        var level = new LevelConfig(record);
        if (NeedCache(levelId))
            Copies.Set(levelId, record);
        return level;
    }

    public static JConfigTiledLevel? LoadTiledConfig(string levelId) =>
        NeedCache(levelId) && Copies.Get(levelId, out var copy) ? copy : Configs.GetLevel(Path + levelId);

    public static bool NeedCache(string levelId) => Configs.NeedCacheLevel(levelId);

    public static void Clear(string levelId) => Copies.Remove(levelId);

    /// <summary>A copy that can't be played would lock the player out of the level, so it makes way for the level's file.</summary>
    private static LevelConfig? GetKept(string levelId)
    {
        if (!NeedCache(levelId) || !Copies.Get(levelId, out var copy))
            return null;
        try
        {
            return new LevelConfig(copy);
        }
        catch (InvalidDataException e)
        {
            Log.Error($"The saved copy of level {levelId} is broken, its file is read again: {e.Message}");
            Copies.Remove(levelId);
            return null;
        }
    }
}
