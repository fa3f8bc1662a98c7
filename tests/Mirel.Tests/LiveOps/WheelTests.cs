using Mirel.Tests.Economy;

namespace Mirel.Tests.LiveOps;

public sealed class WheelTests : Purse
{
    private const string Wheel = """
        { "freespin": true, "spin_countdown": 3600, "spincost": [10, 20, 50], "predefined_spins": { "1": 3, "2": 9 },
          "sectors": [{ "item": "resources/coin", "value": 1, "chance": 1 }, { "item": "resources/coin", "value": 1, "chance": 1 }, { "item": "resources/coin", "value": 7, "chance": 2 }] }
        """;

    private static int Coins => PortfolioManager.Instance.ItemsCount("resources/coin");

    private static int Crystals => PortfolioManager.Instance.CrystalsCount;

    public override void Dispose()
    {
        Luck.Source = Random.Shared;
        base.Dispose();
    }

    [Fact]
    public void Spins_cost_more_and_more_until_the_next_free_one()
    {
        using var run = Start((JConfigM3WheelOfFortune.CONFIG_PATH, Wheel));
        int crystals = Crystals;
        // The first sector is fixed, the second one does not exist.
        Assert.Equal((2, 7), (LuckyWheel.SpinForFree()!.Sector, Coins));
        Assert.Equal((false, 3604), (LuckyWheel.IsFreeSpinAvailable, LuckyWheel.TimeToFreeSpin));
        foreach (int price in (ReadOnlySpan<int>)[10, 20, 50])
        {
            Assert.NotNull(LuckyWheel.SpinForCrystals());
            Assert.Equal(crystals -= price, Crystals);
        }
        // Nobody spins without the crystals for it.
        int coins = Coins;
        Assert.Equal((null, crystals, coins), (LuckyWheel.SpinForCrystals(), Crystals, Coins));
        run.Pass(3604);
        Assert.True(LuckyWheel.IsFreeSpinAvailable);
        LuckyWheel.SpinForFree();
        Assert.Equal((10, 5), (LuckyWheel.SpinCost, SaveFacade.LuckyWheel.SpinsCounter));
    }

    /// <summary>Whoever hears of the spin may save, as a quest does that it completes.</summary>
    [Fact]
    public void Price_prize_and_countdown_are_saved_as_one()
    {
        using (Start((JConfigM3WheelOfFortune.CONFIG_PATH, Wheel)))
        {
            SaveFacade.Instance.Save();
            var spun = SignalsContext.GetEventSignalByEvent(nameof(EventEnum.Accumulate));
            spun.AddListener(SaveNow);
            LuckyWheel.SpinForFree();
            LuckyWheel.SpinForCrystals();
            spun.RemoveListener(SaveNow);
        }
        using var killed = Start((JConfigM3WheelOfFortune.CONFIG_PATH, Wheel));
        Assert.Equal((2, 1, false, 90), (SaveFacade.LuckyWheel.SpinsCounter, SaveFacade.LuckyWheel.PaidSpinsCounter, LuckyWheel.IsFreeSpinAvailable, Crystals));
        Assert.True(Coins > 7);

        static void SaveNow(string evt, string? item, string? location, int value) => SaveFacade.Instance.Save();
    }

    [Fact]
    public void A_wheel_without_prizes_takes_nothing()
    {
        using var run = Start((JConfigM3WheelOfFortune.CONFIG_PATH, """{ "freespin": true, "spincost": [10] }"""));
        int crystals = Crystals;
        Assert.Equal((null, null, true, crystals), (LuckyWheel.SpinForCrystals(), LuckyWheel.SpinForFree(), LuckyWheel.IsFreeSpinAvailable, Crystals));
    }

    [Fact]
    public void The_games_own_wheel_wins_as_often_as_its_weights_say()
    {
        const int Spins = 100_000;
        using var run = Start();
        Luck.Source = new Random(7);
        SaveFacade.LuckyWheel.SpinsCounter = 1000;
        int[] won = new int[LuckyWheel.SectorsCount];
        for (int i = 0; i < Spins; i++)
            won[LuckyWheel.CalculatePrizeSector()!.Value]++;
        var sectors = LuckyWheel.Config.Sectors;
        float total = sectors.Sum(static sector => sector.Chance);
        for (int i = 0; i < won.Length; i++)
            Assert.InRange(won[i] / (float)Spins, sectors[i].Chance / total - 0.005f, sectors[i].Chance / total + 0.005f);
    }
}
