using System.Diagnostics.CodeAnalysis;

namespace Match3.Tests;

public class LevelsCacheTests : ILevelConfigs, ILevelCopies
{
    private readonly Dictionary<string, JConfigTiledLevel> _files = [];
    private readonly Dictionary<string, JConfigTiledLevel> _copies = [];
    private bool _keeps = true;

    public LevelsCacheTests() => LevelsCache.Connect(this, this);

    [Fact]
    public void A_started_level_stays_as_it_was_until_it_is_won()
    {
        Publish(moves: 20);
        Assert.Equal(20, LevelsCache.Get("7")!.Moves);
        Publish(moves: 30);
        Assert.Equal(20, LevelsCache.Get("7")!.Moves);
        LevelsCache.Clear("7");
        Assert.Equal(30, LevelsCache.Get("7")!.Moves);

        _keeps = false;
        Publish(moves: 40);
        Assert.Equal(40, LevelsCache.Get("7")!.Moves);
        Assert.Equal(30, _copies["7"].Properties!.MovesCount);
    }

    [Fact]
    public void A_broken_level_is_never_kept()
    {
        Publish(moves: 20, gems: null);
        Assert.Throws<InvalidDataException>(() => LevelsCache.Get("7"));
        Assert.Empty(_copies);

        _copies["7"] = _files["match3/levels/7"];
        Publish(moves: 30);
        Assert.Equal(30, LevelsCache.Get("7")!.Moves);
        Assert.Equal(30, _copies["7"].Properties!.MovesCount);
    }

    [Fact]
    public void A_missing_level_is_null()
    {
        Assert.Null(LevelsCache.LoadTiledConfig("8"));
        Assert.Null(LevelsCache.Get("8"));
        Assert.Empty(_copies);
    }

    private void Publish(int moves, string? gems = "1,1,1")
    {
        var sample = new LevelSample();
        sample.Properties.MovesCount = moves;
        sample.Properties.Gems = gems;
        _files["match3/levels/7"] = sample.Record;
    }

    JConfigTiledLevel? ILevelConfigs.GetLevel(string path) => _files.GetValueOrDefault(path);

    bool ILevelConfigs.NeedCacheLevel(string levelId) => _keeps;

    bool ILevelCopies.Get(string name, [NotNullWhen(true)] out JConfigTiledLevel? levelData) => _copies.TryGetValue(name, out levelData);

    void ILevelCopies.Set(string name, JConfigTiledLevel levelData) => _copies[name] = levelData;

    void ILevelCopies.Remove(string name) => _copies.Remove(name);
}
