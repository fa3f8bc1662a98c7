using Chests;
using Mirel.Tests.Economy;

namespace Mirel.Tests.Shop;

/// <summary>When a chest can be had, and what it brings.</summary>
public sealed class ChestTests : Purse
{
    private const string Rules = """
        { "enabled": true, "icons": { "chest_button": { "swf": "shop", "id": "chest-wood" }, "exclam_icon": { "swf": "ui", "id": "new" } }, "chests": {
          "free": { "free_interval": 3600, "reward": [{ "item": "resources/coin", "value": 7 }],
                    "ad_interval": 600, "ad_shows_total": 2, "ad_shows_per_free_interval": 1, "ad_reward": [{ "item": "resources/coin", "value": 1 }] },
          "none": null,
          "sold": { "price": { "type": "resource", "item": "resources/real", "value": 90 }, "reward": [{ "item": "resources/coin", "value": 100 }] }
        } }
        """;

    private static int Coins => PortfolioManager.Instance.Coins.Count;

    public override void Dispose()
    {
        JConfigChests.Reset();
        base.Dispose();
    }

    [Fact]
    public void A_free_chest_comes_back_after_its_time_and_films_bring_it_sooner()
    {
        JConfigChests.Reset();
        using (var run = Start((JConfigChests.CONFIG_PATH, Rules)))
        {
            ChestsManager.Instance.Init();
            var free = ChestsManager.Instance.GetChests()[0];
            Assert.Equal(["free", "sold"], ChestsManager.Instance.GetChests().Select(static chest => chest.ChestId));
            free.TryReceiveFreeChest();
            free.TryReceiveFreeChest();
            Assert.Equal((7, 3600, false), (Coins, free.TimeLeftToFreeChest, ChestsManager.Instance.IsFreeChestAvailable()));
            ChestsManager.Instance.ShowAdsChestReward("free");
            ChestsManager.Instance.ShowAdsChestReward("free");
            Assert.Equal((8, false), (Coins, free.IsAdsAvailableNow));

            var told = new List<bool>();
            ChestsManager.Instance.OnFreeChestAvailable += told.Add;
            run.Pass(3600);
            Assert.False(free.IsFreeAvailableNow);
            run.Pass(1);
            Assert.True(free.IsFreeAvailableNow);
            Assert.True(told[^1]);
            free.TryReceiveFreeChest();
            Assert.Equal((15, true), (Coins, free.IsAdsAvailableNow));
            SaveFacade.Instance.Save();
        }
        // Setting the clock back keeps no chest shut.
        foreach (int setBack in (int[])[0, 10 * 86_400])
        {
            SynchronousDateTime.DebugTimeShift -= setBack;
            using var run = Start();
            ChestsManager.Instance.Init();
            Assert.Equal(3600, ChestsManager.Instance.GetChests()[0].TimeLeftToFreeChest);
        }
    }

    [Fact]
    public void Each_period_brings_only_so_many_films()
    {
        JConfigChests.Reset();
        using var run = Start((JConfigChests.CONFIG_PATH, """
            { "enabled": true, "chests": { "films": { "ad_interval": 600, "ad_shows_total": 2, "ad_shows_per_free_interval": 99, "ad_reward": [{ "item": "resources/coin", "value": 1 }] } } }
            """));
        ChestsManager.Instance.Init();
        var chest = ChestsManager.Instance.GetChests()[0];
        run.Pass(2);
        for (int period = 1; period <= 3; period++)
        {
            for (int i = 0; i < 60; i++)
            {
                if (chest.IsAdsAvailableNow)
                    chest.TryReceiveAdsReward();
                run.Pass(10);
            }
            Assert.Equal(2 * period, Coins);
        }
    }
}
