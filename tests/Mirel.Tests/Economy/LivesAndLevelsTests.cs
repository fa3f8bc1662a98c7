using System.Globalization;

namespace Mirel.Tests.Economy;

/// <summary>What the player waits for: lives, levels, abilities.</summary>
public sealed class LivesAndLevelsTests : Purse
{
    private static PortfolioManager Portfolio => PortfolioManager.Instance;

    private static AbilitiesManager Running => AbilitiesManager.Instance;

    [Fact]
    public void Lost_lives_come_back_one_by_one()
    {
        using var run = Start();
        int start = EconomyRun.Now;
        Portfolio.SpendLife();
        run.Pass(100);
        Portfolio.SpendLife();
        // A life takes 300 seconds. The second loss at 100 doesn't restart the wait for the first,
        // and the notice is for the moment when all five are back: 300 + 300.
        Assert.Equal((3, start + 300), (Portfolio.LivesAmount, Portfolio.LifeRestoreTime));
        Assert.Equal(start + 600, GetNotice());
        run.Pass(200);
        Portfolio.UpdateLivesRestore();
        // At exactly 300 seconds the life isn't back yet; it takes one second more.
        Assert.Equal(3, Portfolio.LivesAmount);
        run.Pass(1);
        Portfolio.UpdateLivesRestore();
        Assert.Equal(4, Portfolio.LivesAmount);

        // Two more were due before the next level is lost.
        Portfolio.SpendLife();
        Portfolio.SpendLife();
        run.Pass(650);
        // It is now 951 seconds after the start, and lives were due at 600 and 900. SpendLife has
        // to credit them by itself, as nothing called UpdateLivesRestore: 2 + 2 - 1 = 3. Taking
        // the life first would lose no count here, but ignoring the wait would leave 1.
        Portfolio.SpendLife();
        Assert.Equal(3, Portfolio.LivesAmount);

        Portfolio.SetLives(5);
        Assert.Null(GetNotice());
        Portfolio.AddItem(PortfolioManager.RESOURCES_ONE_LIFE, 2, ItemTypeEnum.PRIZE, isNeedDrop: false);
        // A gift may exceed the five lives that waiting restores, and then no life is being waited
        // for.
        Assert.Equal((7, false), (Portfolio.LivesAmount, Portfolio.IsLiveRestoring));
    }

    /// <summary>
    /// The life counts as lost when the level was left: after 100 seconds 200 of the 300 remain,
    /// after 301 it has already returned.
    /// </summary>
    [Theory]
    [InlineData(100, 4, 200)]
    [InlineData(301, 5, 0)]
    public void A_level_that_was_left_costs_a_life_that_would_not_be_back_yet(int secondsAgo, int lives, int restoresIn)
    {
        using var run = Start();
        Portfolio.TrySpendLifeAtTimestamp(EconomyRun.Now - secondsAgo);
        Assert.Equal((lives, EconomyRun.Now + restoresIn), (Portfolio.LivesAmount, Portfolio.LifeRestoreTime));
    }

    [Fact]
    public void Lives_never_fall_below_none_and_a_clock_set_back_keeps_nobody_waiting()
    {
        using var run = Start();
        for (int i = 0; i < 7; i++)
            Portfolio.SpendLife();
        Assert.Equal((0, false), (Portfolio.LivesAmount, Portfolio.HasLives));
        run.Pass(-86400);
        // This call has to happen while the clock is behind: it is where the wait is brought back
        // to the new time. Otherwise the next life would be a day and 300 seconds away.
        Portfolio.UpdateLivesRestore();
        run.Pass(301);
        Portfolio.UpdateLivesRestore();
        Assert.Equal(1, Portfolio.LivesAmount);
    }

    [Fact]
    public void Levels_bring_their_rewards_once_and_in_order()
    {
        using (Start(("rules/level", """
            { "ranges": [{ "value": 1, "end_value": 3, "exp_cap": 100, "reward": [{ "item": "resources/coin", "value": 10 }, { "item": "resources/exp", "value": 60 }] },
                         { "value": 5, "end_value": 6, "exp_cap": 1000 }] }
            """)))
        {
            var told = new List<string>();
            ExperienceManager.Instance.OnLevelChanged += (level, name) => told.Add($"level {level} {name}");
            ExperienceManager.Instance.OnExperienceChanged += experience => told.Add($"experience {experience}");
            // A threshold is the level times the exp_cap of its range. Level 4 lies in the gap
            // between the ranges and takes the cap of the later one: 4 x 1000.
            Assert.Equal([100, 200, 300, 4000, 5000, 6000], PortfolioManager.LevelConfig!.Levels.Select(static level => level.Exp));

            Portfolio.AddItem(PortfolioManager.RESOURCES_EXP, 50, ItemTypeEnum.PRIZE, isNeedDrop: false);
            Assert.Equal(0.5f, ExperienceManager.Instance.ExpProgress);
            // 100 reach level 2, whose reward makes it 160; 40 more reach level 3, and its reward makes it 260.
            Portfolio.AddItem(PortfolioManager.RESOURCES_EXP, 50, ItemTypeEnum.PRIZE, isNeedDrop: false);
            Portfolio.AddItem(PortfolioManager.RESOURCES_EXP, 40, ItemTypeEnum.PRIZE, isNeedDrop: false);
            // The reward is itself experience, so its event comes from inside the gain that caused
            // it. Then the level is told, and last the outer gain, with the total of 160 and not
            // its own 100.
            Assert.Equal(["experience 50", "experience 160", "level 2 2", "experience 160", "experience 260", "level 3 3", "experience 260"], told);
            // Progress is measured within the level: 260 lies 60 of 100 above the 200 where level
            // 3 began.
            Assert.Equal((260, 3, 20, 0.6f), (Portfolio.ExperienceAmount, Portfolio.ExperienceLevel, Portfolio.Coins.Count, Portfolio.ExpProgress));

            // One gain can pass several levels, up to the last.
            Portfolio.AddItem(PortfolioManager.RESOURCES_EXP, 9000, ItemTypeEnum.PRIZE, isNeedDrop: false);
            Assert.Equal((6, 1f, "6"), (Portfolio.ExperienceLevel, Portfolio.ExpProgress, Portfolio.ExperienceLevelName));
            Assert.True(SaveFacade.Instance.Save());
        }
        // Started without records, this run still uses the level rules brought above, since they
        // stay in the data folder.
        using (Start())
            Assert.Equal((9260, 6), (ExperienceManager.Instance.ExperienceAmount, ExperienceManager.Instance.ExperienceLevel));
    }

    [Fact]
    public void Endless_lives_last_as_long_as_they_were_paid_for()
    {
        using (var run = Start())
        {
            int activated = 0;
            int ended = 0;
            SignalsContext.GetEventSignalByEvent("AbilityActivated").AddListener((_, _, _, _) => activated++);
            SignalsContext.GetEventSignalByEvent("AbilityDeactivated").AddListener((_, _, _, _) => ended++);
            for (int i = 0; i < 5; i++)
                Portfolio.SpendLife();

            // Two gains while events wait: each is counted once.
            SignalsContext.Pause = true;
            Receive(600);
            Receive(600);
            SignalsContext.Pause = false;
            // The seconds have become running time, so none are left in the inventory to be
            // counted again.
            Assert.Equal((1200, 0), (Running.TimeLeft(Abilities.endless_lives), Portfolio.ItemsCount(PortfolioManager.RESOURCES_ENDLESS_LIVES)));
            Portfolio.SpendLife();
            Assert.True(Portfolio.HasLives);
            Assert.Null(GetNotice());

            run.Pass(600);
            Receive(600);
            // The 600 seconds still running are extended by 600, not replaced.
            Assert.Equal(1200, Running.TimeLeft(Abilities.endless_lives));
            run.Pass(1200);
            Assert.Equal((-1, false, 2, 1), (Running.TimeLeft(Abilities.endless_lives), Running.IsEndlessLives, activated, ended));

            // Delivered before anybody listens, and on top of an old one that is still in the save.
            Running.TearDown();
            SaveFacade.Abilities.Prolong(Abilities.endless_lives, -5000);
            // With the manager torn down, the seconds wait in the save until the next run takes
            // them up. They must count from then, not from the old end, which lies in the past.
            Receive(300);
            SaveFacade.Instance.Save();
        }
        using (Start())
            Assert.Equal(300, Running.TimeLeft(Abilities.endless_lives));
        // The player sets the clock back.
        SynchronousDateTime.DebugTimeShift -= 86_400;
        // Had only the end time been kept, a clock set back by a day would leave 86,700 seconds.
        using (Start())
            Assert.Equal(300, Running.TimeLeft(Abilities.endless_lives));

        static void Receive(int seconds) => Portfolio.AddItem(PortfolioManager.RESOURCES_ENDLESS_LIVES, seconds, ItemTypeEnum.PRIZE, isNeedDrop: false);
    }

    [Fact]
    public void Notifications_are_planned_while_the_game_is_away()
    {
        var device = new Device();
        AndroidLocalNotification.Device = device;
        using (var run = Start(("rules/notifications", """
            { "limit": 2, "m3_lives": [{ "text": "lives", "priority": 1 }], "chest": [{ "time": 60, "text": "chest", "priority": 1 }, { "time": "1d", "text": "tomorrow" }],
              "craft": [{ "text": "craft", "priority": 5 }], "side_quests": [{ "time": -3600, "text": "last hour", "unlimited": true }, { "time": 0, "text": "over" }] }
            """)))
        {
            Portfolio.SpendLife();
            // The half second here and below leaves room for the time the test itself takes, as
            // delays are cut to whole seconds.
            NotificationManager.AddChestNotification(SynchronousDateTime.UtcNow.AddSeconds(0.5), "free_chest");
            NotificationManager.AddCraftNotification(SynchronousDateTime.UtcNow.AddSeconds(90.5), "cauldron");
            NotificationManager.AddQuestlineExpireNotification("quest_lines/side", EconomyRun.Now + 7201);
            Assert.Equal(
                ["m3_lives0", "free_chest60", "free_chest86400", "cauldron0", "quest_lines/side_expire__-3600", "quest_lines/side_expire__0"],
                SaveFacade.MiscInfo.Notifications.Select(static notification => notification.Key));

            NotificationManager.EnableNotifications();
            // Planning twice must replace the first plan. Device adds to a dictionary, which
            // throws on an id in use, and the keys 1 to 4 below show that no second set was added.
            NotificationManager.EnableNotifications();
            Assert.Equal(["last hour 3600", "chest 60", "craft 90", "tomorrow 86400"], device.Planned.Values);
            Assert.Equal([1, 2, 3, 4], device.Planned.Keys);
            SaveFacade.Instance.Save();
        }
        // The next run finds and cancels them; what lies ahead is planned again when it ends.
        using (var run = Start())
        {
            Assert.Empty(device.Planned);
            run.Pass(61);
            NotificationManager.RemoveQuestlineExpireNotification("quest_lines/side");
            NotificationManager.EnableNotifications();
            // 61 seconds on, the chest is past and the quest line was removed with both its times;
            // the others are 61 seconds nearer.
            Assert.Equal(["tomorrow 86339", "craft 29"], device.Planned.Values);
            NotificationManager.DisableNotifications();
            Assert.Empty(device.Planned);
        }
    }

    /// <summary>
    /// Night is judged by local time while the method takes and returns UTC. Converting both ways
    /// keeps the cases valid in the time zone of any machine.
    /// </summary>
    [Theory]
    [InlineData("2030-05-01T23:30", "2030-05-02T10:00")]
    [InlineData("2030-05-01T07:00", "2030-05-01T10:00")]
    [InlineData("2030-05-01T15:00", "2030-05-01T15:00")]
    public void Nobody_is_woken_at_night(string local, string shown) =>
        Assert.Equal(DateTime.Parse(shown, CultureInfo.InvariantCulture), NotificationManager.ToMorningTime(DateTime.Parse(local, CultureInfo.InvariantCulture).ToUniversalTime()).ToLocalTime());

    public override void Dispose()
    {
        AndroidLocalNotification.Device = new NotificationLog();
        base.Dispose();
    }

    /// <summary>
    /// Gives the planned moment in Unix seconds, to compare with EconomyRun.Now, or null if no
    /// notice is planned. The key ends in the time of its record, here 0.
    /// </summary>
    private static int? GetNotice() => SaveFacade.MiscInfo.Notifications.Find(static notification => notification.Key == "m3_lives0") is { } notice
        ? (int)(new DateTime(notice.Ticks) - DateTime.UnixEpoch).TotalSeconds
        : null;

    private sealed class Device : INotificationDevice
    {
        public Dictionary<int, string> Planned { get; } = [];

        public void SetNotification(DeviceNotification notification) => Planned.Add(notification.Id, $"{notification.Message} {notification.Delay}");

        public void CancelNotification(int id) => Planned.Remove(id);

        public void CancelAll() => Planned.Clear();
    }
}
