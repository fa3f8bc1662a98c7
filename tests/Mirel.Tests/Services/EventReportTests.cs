/*
 * Runs tracking code in a started game and compares the reports, put into words by a
 * ReportListener, with the words expected. Each test that reads reports first calls Start, then
 * creates the listener, which takes the place of the static analytics, and both are undone in
 * reverse order when the test ends. The purse holds 100 crystals at the start, and the balances in
 * the expected texts follow from that. The last tests look at frame rates and at the file of lost
 * connections, and need no listener.
 */
using GameCommands.KontagentCustomEvents;
using Kernova.Analytics;
using KontagentCustomEvents;
using Match3.Infrastructure;
using Mirel.Quests.Ui;
using Mirel.Tests.Economy;

namespace Mirel.Tests.Services;

/// <summary>The figures in reports, where they are easily wrong.</summary>
public sealed class EventReportTests : Purse
{
    private static PortfolioManager Portfolio => PortfolioManager.Instance;

    [Fact]
    public void What_lay_in_a_thing_is_told_by_kind_and_common_things_not_at_all()
    {
        using var run = Start();
        using var reports = new ReportListener();
        // Equal things are added up across the list: crystals 3 + 2 and planks 2 + 3 each give one
        // report of 5. Money and wood are left out.
        TokenReward[] found =
        [
            new("resources/real", 3), new("craft_items/grandfather/plank", 2), new("resources/money", 1), new("craft_items/grandfather/wood", 9),
            new("resources/real", 2), new("craft_items/grandfather/plank", 3),
        ];
        // Tracking puts nothing into the purse. A report of a gain tells the balance without it,
        // so the 100 crystals less the 5 found give 95.
        TrackInventoryReceiveGrindManager.Track(found, "objects/grandfather/junk");
        // Only wood is in this list, so it adds no report, and a missing thing does no harm.
        TrackInventoryReceiveGrindManager.Track([new TokenReward("craft_items/grandfather/wood", 9)], thing: null);
        Assert.Equal(
            [
                "receive inventory currency crystals ×5: balance 95, origin grind, source cleaning, grind_value 5, subsource objects/grandfather/junk",
                "receive inventory rare craft_items/grandfather/plank ×5: origin grind, source cleaning, grind_value 5",
            ],
            reports.Told);
    }

    [Fact]
    public void Who_pays_had_the_crystals_before()
    {
        using var run = Start();
        using var reports = new ReportListener();
        // The 30 crystals have already left the purse when the command runs, yet the report has to
        // say 100, the balance before the payment.
        new TrackSpendCurrencyCommand(Portfolio.Spend(ECurrency.Crystals, 30)!, new PaymentSource("shop", "regular", SubSubject: "craft_items/grandfather/plank")).Execute();
        Assert.Equal(
            "spend inventory currency crystals ×30: grind_value 0, prize_value 30, buy_value 0, real_value 0, source shop, subsource regular, subject rare, subsubject craft_items/grandfather/plank, balance 100",
            Assert.Single(reports.Told));
    }

    [Fact]
    public void What_a_recipe_makes_can_be_bought()
    {
        using var run = Start();
        using var reports = new ReportListener();
        var recipe = new JConfigRecipe(0, "craft_items/m3/bomb", 1, [], null, null, isDiscountActive: false, "recipes/bomb");
        new TrackInventoryReceiveBuyCommand("craft_items/m3/bomb", 2, Portfolio.Spend(ECurrency.Crystals, 30)!, "cauldron", recipe).Execute();
        string told = Assert.Single(reports.Told);
        // The start and the end are compared and the middle is left open, so figures between them
        // may change without failing this test.
        Assert.StartsWith("receive inventory match3 craft_items/m3/bomb ×2: origin buy_crystals, source cauldron", told);
        Assert.EndsWith("subsource recipes/bomb, subject match3, subsubject craft_items/m3/bomb", told);
    }

    [Fact]
    public void What_nobody_reports_yet_has_its_words()
    {
        using var run = Start();
        using var reports = new ReportListener();
        var bomb = new JConfigRecipe(0, "craft_items/m3/bomb", 1, [], null, null, isDiscountActive: false, "recipes/bomb");
        // The cast gives the list its type, without which foreach could not take it. The second
        // Facebook id, 12345678901, is greater than the largest 32-bit integer, 2147483647, so it
        // would come out wrong if it were kept as an int.
        foreach (var command in (AbstractTrackCommand[])
            [
                new TrackProduceCraftCommand(bomb, "cauldron", new TokenCachedItemPack(), TrackProduceCraftCommand.ProduceActionType.Finish),
                new TrackManualOpenQuestLinesNavigationCommand(),
                new TrackObstacleStateCommand("rocks", TrackObstacleStateCommand.ObstacleState.Start),
                new TrackFacebookIDCommand("12"),
                new TrackFacebookIDCommand("12345678901"),
                new TrackDeviceTokenReceiveCommand("token"),
                new TrackCloudSaveUpdateCommand(TrackCloudSaveUpdateCommand.Result.Updated, null, "new"),
            ])
        {
            command.Execute();
        }
        // These two reports are sent by static methods and not by Execute, so they come after
        // those of the loop. They are "temp" reports, which reach the listener by TrackTempEvent.
        TrackClusterPreloadingCommand.SendStarted("mill");
        TrackClusterPreloadingCommand.SendFinished("mill", 1.5f);
        Assert.Equal(
            [
                "finish producing match3 craft_items/m3/bomb: source cauldron, subsource recipes/bomb, ask_value 0, buy_value 0, craft_value 0, grind_value 0, prize_value 0, real_value 0",
                "open ui sq navigation",
                "start content obstacle rocks",
                "receive personal_info facebook_id: id 12",
                "receive personal_info facebook_id: id 12345678901",
                "receive personal_info device_token: device_token token",
                "temp updated cloud_save: new_id new",
                "temp start preloading cluster_load mill",
                "temp finish preloading cluster_load mill: time 1.5",
            ],
            reports.Told);
    }

    [Fact]
    public void A_part_of_all_frames_is_told_with_the_device()
    {
        using var run = Start();
        using var reports = new ReportListener();
        TrackFpsCommand.Track(0.05f, 48);
        // The share 0.05 becomes percentile_5. What follows "cores" depends on the machine that
        // runs the test, so only the start is compared.
        Assert.StartsWith("temp fps percentile_5 ×48: cores ", Assert.Single(reports.Told));
    }

    [Fact]
    public void A_spin_of_the_wheel_is_paid_before_its_prize_counts()
    {
        // With a single sector of chance 1 the spin can only win 7 crystals, so the result needs
        // no luck.
        using var run = Start((JConfigM3WheelOfFortune.CONFIG_PATH, """{ "spincost": [10], "sectors": [{ "item": "resources/real", "value": 7, "chance": 1 }] }"""));
        using var reports = new ReportListener();
        LuckyWheel.SpinForCrystals();
        // The order matters here. The payment tells 100, the balance before it; 10 crystals go,
        // and the prize then tells 90, the balance before the 7 are added.
        Assert.Equal(
            [
                "spend inventory currency crystals ×10: grind_value 0, prize_value 10, buy_value 0, real_value 0, source wheel, subject spin, balance 100",
                "receive inventory currency crystals ×7: balance 90, origin prize, source wheel, prize_value 7, subsource spin",
                "spin ui wheel ×0: result 1",
            ],
            reports.Told);
    }

    [Fact]
    public void Only_targets_that_a_level_has_are_told()
    {
        using var run = Start();
        using var reports = new ReportListener();
        // Only target_1 is set. Boosters that were not used are still told as 0, but the text has
        // to end with target_1, so the targets without a value are left out.
        new TrackMatch3FinishCommand("7", new Match3LevelStats { endType = LevelEndType.Lose, target_1 = 0.5f, noMoves = 2 }).Execute();
        string told = Assert.Single(reports.Told);
        Assert.Contains("result failure", told);
        Assert.EndsWith("no_moves 2, booster_2frogs 0, booster_bomb_rocket 0, booster_rainbow 0, target_1 0.50", told);
    }

    [Fact]
    public void The_log_does_not_tell_how_to_reach_the_player()
    {
        using var run = Start();
        SaveFacade.UserInfo.Email = "somebody@example.org";
        // The address goes into the data about the device but must be missing from the text made
        // for the log.
        Assert.Contains("somebody", McpuInfo.GetDeviceInfo().jsonData!["email"]);
        Assert.DoesNotContain("somebody", McpuInfo.GetForLog());
    }

    [Fact]
    public void Without_anybody_who_listens_nothing_is_measured()
    {
        using var run = Start();
        using var reports = new ReportListener();
        // This has to come after the listener is created, because its constructor switches
        // analytics on.
        AnalyticFacade.SkipAnalytics = true;
        new TrackInGameErrorCommand("cluster", "download").Execute();
        PerformanceTrackingManager.StartMeasures(GameModeType.Location, "location/grandfather");
        Assert.False(PerformanceTrackingManager.HasInstance());
        Assert.Empty(reports.Told);
    }

    [Fact]
    public void Frame_rates_are_told_by_how_many_frames_were_slower()
    {
        var rates = new FrameRates();
        // Frames of 1/100 up to 1 second give the rates 100 down to 1. Five of them are slower
        // than 6 and fifty slower than 51, which are the two quantiles, and the mean of 50.5 is
        // told as 50. No rate falls below half of the one before, so there is no breakdown.
        foreach (int rate in Enumerable.Range(1, 100).Reverse())
            rates.Add(1f / rate);
        Assert.Equal((6, 51, 50, 0), (rates.GetQuantile(5), rates.GetQuantile(50), rates.Average, rates.Breakdowns));

        // The last frame is remembered: a quarter of its rate is still no breakdown.
        rates.Clear();
        // The rates are 240, 60, 241, 60 and a third. From 240 to 60 is exactly a quarter and does
        // not count; from 241 to 60 is a little less than a quarter, and from 60 to a third far
        // less, which makes two breakdowns. Five frames are too few to be telling.
        foreach (float seconds in (float[])[1 / 240f, 1 / 60f, 1 / 241f, 1 / 60f, 3])
            rates.Add(seconds);
        Assert.Equal((2, false, 0), (rates.Breakdowns, rates.AreTelling, rates.GetQuantile(5)));
    }

    [Fact]
    public void The_last_two_hundred_losses_of_the_connection_are_kept_and_a_damaged_list_is_begun_anew()
    {
        using var run = Start();
        string file = Path.Combine(Storage.DataFolder, "disconnect_analytics.dat");
        // Writes 201 entries, of which only the first is OnLoading, stored as "t":0. If 200 remain
        // and none has "t":0, it was the oldest that went.
        for (int i = 0; i <= 200; i++)
            DisconnectAnalytics.AddDisconnectAnalytics(i == 0 ? DisconnectType.OnLoading : DisconnectType.InGame);
        string kept = File.ReadAllText(file);
        Assert.Equal((200, false), (kept.Split("\"ts\":").Length - 1, kept.Contains("\"t\":0")));

        // A list cut off in the middle cannot be parsed. The next loss has to replace it by a list
        // with that loss alone, and not fail.
        File.WriteAllText(file, "[{\"ts\":");
        DisconnectAnalytics.AddDisconnectAnalytics(DisconnectType.OnLoading);
        Assert.Matches("""^\[\{"ts":\d+,"t":0\}\]$""", File.ReadAllText(file));
    }
}
