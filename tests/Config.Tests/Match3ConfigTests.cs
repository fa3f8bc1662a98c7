using Events;
using Match3;
using Match3.Infrastructure;
using MessagePack;

namespace Config.Tests;

public sealed class Match3ConfigTests : IDisposable
{
    private readonly Store _store = new();

    public void Dispose()
    {
        ConfigMatch3.Reset();
        _store.Dispose();
    }

    [Fact]
    public void Rules_of_the_match_3_game_read_the_same_from_both_forms()
    {
        _store.Built(("configs/match3/config", """
            { "lives": { "max": 7 }, "add_moves": [{ "count": 3, "price": 90 }, { "count": 5, "price": 150, "additional_rewards": [{ "item": "bomb" }] }],
              "use_levels_cache": true, "non_cached_levels": ["4"], "booster_locked_text": { "SINGLE_BREAKER": "wand_locked" },
              "booster_activation_events": { "SINGLE_BREAKER": [{ "event": "Level", "value": 0 }, { "not": { "event": "Quest", "value": 0 } }], "COLUMN_BREAKER": [] } }
            """));
        ConfigManager.SetReady();
        Check(ConfigMatch3.Instance);
        Check(MessagePackSerializer.Deserialize<ConfigMatch3>(MessagePackSerializer.Serialize(ConfigMatch3.Instance)));
    }

    [Fact]
    public void Without_a_record_the_usual_rules_hold()
    {
        ConfigManager.SetReady();
        var config = ConfigMatch3.Instance;
        Assert.Equal((5, 100, 5, 10), (config.GetAddMovesCountForAttempt(2), config.GetAddMovesPriceForAttempt(2), config.Lives.MaxCount, config.LevelReward.UsualLevelCoins));
        var packed = MessagePackSerializer.Deserialize<Mirel.Economy.TokenLevelReward>(MessagePackSerializer.Serialize(new[] { 0, 70, 3, 0, 0 }));
        Assert.Equal((10, 70, 3), (packed.UsualLevelCoins, packed.HardLevelCoins, packed.LoseLevelEnergy));
        Assert.Null(config.GetAdditionalRewardsForAttempt(0));
        Assert.False(config.NeedCacheLevel("1"));
        Assert.Equal(1, ConfigMatch3Tutorial.Instance.GetLevelTutorialRepeats("1"));
        Assert.False(ConfigMatch3Tutorial.IsUnlooseLevel(null));
    }

    private static void Check(ConfigMatch3 config)
    {
        Assert.Equal((7, 300), (config.Lives.MaxCount, config.Lives.RestoreTimeInSeconds));
        Assert.Equal([90, 150, 150], new[] { 0, 1, 5 }.Select(config.GetAddMovesPriceForAttempt));
        Assert.Equal("bomb", config.GetAdditionalRewardsForAttempt(9)![0].Item);
        Assert.Equal((true, false), (config.NeedCacheLevel("3"), config.NeedCacheLevel("4")));
        Assert.Equal("wand_locked", config.BoosterLockedText![BOOSTER_TYPE.SINGLE_BREAKER]);

        // Only the listed boosters are told, and what has happened once never counts again.
        var locked = config.GetBoosterLockStates(isDebug: false);
        Assert.Equal([(BOOSTER_TYPE.SINGLE_BREAKER, true), (BOOSTER_TYPE.COLUMN_BREAKER, false)], locked.Select(static pair => (pair.Key, pair.Value)));
        Assert.Equal("Quest", ((TokenActivationEvent)((TokenNotEvent)Assert.Single(config.BoosterUnlockActivationEvents![BOOSTER_TYPE.SINGLE_BREAKER])).Not!).Event);
        Assert.DoesNotContain(true, config.GetBoosterLockStates(isDebug: true).Values);
        config.BoosterUnlockActivationEvents[BOOSTER_TYPE.SINGLE_BREAKER].Insert(0, new TokenActivationEvent { Event = "Level", Value = 0 });
    }
}
