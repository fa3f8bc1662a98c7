namespace Match3;

/// <summary>Level files from the config store.</summary>
/// <param name="needCacheLevel">The rule of the match-3 settings.</param>
public sealed class StoredLevels(Func<string, bool> needCacheLevel) : ILevelConfigs
{
    public JConfigTiledLevel? GetLevel(string path) => ConfigManager.GetConfig<JConfigTiledLevel>(path);

    public bool NeedCacheLevel(string levelId) => needCacheLevel(levelId);
}
