/*
 * Keeps a few level layouts in the player's save, by level id, for LevelsCache. The entry passes
 * each change to the data class, which enforces the limit, and then calls SetChanged.
 */
using System.Diagnostics.CodeAnalysis;
using Kernova.Saves;
using Match3;

namespace Match3;

public sealed class CachedMatch3LevelData : EmptyChangableData
{
    private const int maxCacheData = 3;

    [JsonProperty("levels")]
    public OrderedDictionary<string, JConfigTiledLevel> Levels { get; } = [];

    /// <summary>
    /// Null removes the level; Remove in the entry relies on this.
    /// </summary>
    public void Set(string level, JConfigTiledLevel? layout)
    {
        if (layout is null)
        {
            Levels.Remove(level);
            return;
        }
        Levels[level] = layout;
        if (Levels.Count <= maxCacheData)
            return;
        // Drops the earliest added level other than the one just set: with a, b and c stored,
        // adding d removes a. Setting a stored level again doesn't move it to the end.
        Levels.Remove(Levels.Keys.First(other => other != level));
        BugTrack.NotifyError(BugData.Get(this).Add("Too many levels in cache. Remove some."));
    }
}

/// <summary>Layouts of the levels that the player is working on: an update does not change those.</summary>
public sealed class CachedMatch3LevelEntry(ISaver saver) : AbstractMirelEntry<CachedMatch3LevelData>(saver), ILevelCopies
{
    public override string GetKey() => "cached_m3_level";

    public bool Get(string name, [NotNullWhen(true)] out JConfigTiledLevel? levelData) => Data.Levels.TryGetValue(name, out levelData);

    public void Set(string name, JConfigTiledLevel? levelData)
    {
        Data.Set(name, levelData);
        SetChanged();
    }

    public void Remove(string name) => Set(name, null);
}
