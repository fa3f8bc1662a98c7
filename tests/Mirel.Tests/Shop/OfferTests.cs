using Mirel.Tests.Economy;
using Offers;

namespace Mirel.Tests.Shop;

/// <summary>When offers begin, end and come again.</summary>
public sealed class OfferTests : Purse
{
    private readonly List<string> _told = [];

    private static OffersModel Model => OffersModel.Instance;

    /// <summary>They begin nine hours after the first run does.</summary>
    private static (string, string) ThreeDays =>
        ("daily_delivery/test", $$"""{ "rewards": [{ "currency": ["???"], "real": [1] }, { "real": [10, 20, 30] }], "update_time": {{TimeOfDay(hoursFromNow: 9)}} }""");

    [Fact]
    public void An_offer_comes_again_and_each_time_as_the_first_time()
    {
        using var shop = OpenShop(Bank("""
            "tea": { "activation_events": [{ "event": "QuestStart", "item": "tea", "value": 1 }, { "event": "ProductPurchased", "item": "cup", "value": 2 }],
                     "completion_events": [{ "event": "ProductPurchased", "item": "pot" }], "delay": 600, "duration": 3600, "idle_time": 100 }
            """));
        Listen();
        for (int run = 0; run < 3; run++)
        {
            Assert.Equal("Available", States("tea"));
            Tell(EventEnum.QuestStart, "tea");
            Tell(EventEnum.ProductPurchased, "cup");
            Assert.Equal("Available", States("tea"));
            Tell(EventEnum.ProductPurchased, "cup");
            Assert.Equal("WaitingStarted", States("tea"));
            shop.Pass(600);
            Assert.Equal("Started", States("tea"));
            Assert.Equal(3600, Model.GetOffer("tea")!.GetTimeToComplete());
            if (run == 1)
                Tell(EventEnum.ProductPurchased, "pot");
            else
                shop.Pass(3600);
            Assert.Equal("Idle", States("tea"));
            shop.Pass(100);
        }
        string[] usual = ["OfferActive tea", "OfferStarted tea", "OfferExpiredNotPurchased tea", "OfferEnded tea"];
        Assert.Equal([.. usual, "OfferActive tea", "OfferStarted tea", "OfferEnded tea", .. usual], _told);
    }

    [Fact]
    public void One_ordinary_offer_runs_at_a_time_and_special_ones_besides()
    {
        using var shop = OpenShop(Bank("""
            "low": { "priority": 5, "duration": 100 }, "high": { "priority": 10, "duration": 100 },
            "late": { "priority": 7, "duration": 100, "activation_events": [{ "event": "QuestStart", "item": "late" }] },
            "special": { "is_special": true, "duration": 1000 }
            """));
        Assert.Equal("Pending Started Available Started", States("low high late special"));
        Tell(EventEnum.QuestStart, "late");
        Assert.Equal("Pending Started Pending Started", States("low high late special"));
        shop.Pass(100);
        Assert.Equal("Pending Ended Started Started", States("low high late special"));
        shop.Pass(100);
        Assert.Equal("Started Ended Ended Started", States("low high late special"));
        Assert.Equal(["special", "low"], Model.GetOffersByType(OfferTypes.bank)!.Select(static offer => offer.Id));
    }

    [Fact]
    public void An_offer_without_rest_or_conditions_neither_runs_unseen_nor_turns_in_circles()
    {
        using var shop = OpenShop(Bank("""
            "round": { "is_special": true, "idle_time": 0, "duration": 10 },
            "over": { "is_special": true, "idle_time": 0, "completion_events": [{ "event": "OfferStarted", "item": "round" }] }
            """));
        Listen();
        shop.Pass(10);
        Assert.Equal("Idle", States("round"));
        Assert.DoesNotContain(Model.GetOffersByType(OfferTypes.bank)!, static offer => offer.Id == "round");
        shop.Pass(2);
        Assert.Equal("Started", States("round"));
        Assert.Contains(Model.GetOffersByType(OfferTypes.bank)!, static offer => offer.Id == "round");
        Assert.Equal(2, _told.Count(static told => told.EndsWith("Started round") || told.EndsWith("OfferEnded round")));
    }

    [Fact]
    public void Time_passes_for_offers_while_the_game_is_closed()
    {
        var records = Bank("""
            "first": { "duration": 500, "activation_events": [{ "event": "OfferStarted", "item": "second" }], "is_special": true },
            "second": { "duration": 100, "idle_time": 50, "activation_events": [{ "event": "QuestStart", "item": "second" }] },
            "rare": { "delay": 1000, "duration": 300, "priority": -1 }
            """);
        using (var shop = OpenShop(records))
        {
            Assert.Equal("Available Available WaitingStarted", States("first second rare"));
            Tell(EventEnum.QuestStart, "second");
            Assert.Equal("Started Started WaitingStarted", States("first second rare"));
            shop.Pass(90);
            SaveFacade.Instance.Save();
        }
        using (var shop = OpenShop())
        {
            Assert.Equal("Started Started WaitingStarted", States("first second rare"));
            Assert.Equal((410, 10), (Model.GetOffer("first")!.GetTimeToComplete(), Model.GetOffer("second")!.GetTimeToComplete()));
        }
        // Whoever plays rarely sees the offer all the same, and for its whole time.
        SynchronousDateTime.DebugTimeShift += 1000;
        using (var shop = OpenShop())
        {
            Assert.Equal("Ended Idle Started", States("first second rare"));
            Assert.Equal(300, Model.GetOffer("rare")!.GetTimeToComplete());
            shop.Pass(50);
            Assert.Equal("Ended Available Started", States("first second rare"));
            SaveFacade.Instance.Save();
        }
        using (OpenShop(Bank("\"second\": {}")))
        {
            Assert.Equal(["second"], SaveFacade.Offers.GetKeys);
            Assert.Null(Model.GetOffer("rare"));
        }
    }

    [Fact]
    public void Of_all_offers_one_a_day_comes_up_by_itself_and_none_twice()
    {
        var records = Bank("""
            "more": { "effect": "multiplicator" }, "gift": { "effect": "gift", "is_special": true },
            "also": { "effect": "multiplicator", "is_special": true, "duration": 200000, "idle_time": 10 }
            """);
        var bank = new CountedBank();
        using (var shop = OpenShop(records))
        {
            ShopNeighbours.Windows = bank;
            Model.ShowAllActiveOffersWindows();
            Model.ShowAllActiveOffersWindows();
            Assert.Equal(1, bank.Openings);
            SaveFacade.Instance.Save();
        }
        using (var shop = OpenShop())
        {
            ShopNeighbours.Windows = bank;
            Model.ShowAllActiveOffersWindows();
            Assert.Equal(1, bank.Openings);
            for (int day = 0; day < 2; day++)
            {
                shop.Pass(86_400);
                Model.ShowAllActiveOffersWindows();
            }
            Assert.Equal(2, bank.Openings);
            // It has come again.
            shop.Pass(86_400);
            shop.Pass(10);
            Model.ShowAllActiveOffersWindows();
            Assert.Equal(3, bank.Openings);
        }
    }

    [Fact]
    public void Nothing_takes_longer_because_the_clock_was_set_back()
    {
        var records = Bank("""
            "runs": { "duration": 500, "is_special": true }, "rests": { "duration": 10, "idle_time": 100 }
            """);
        using (var shop = OpenShop(records))
        {
            shop.Pass(20);
            SaveFacade.Instance.Save();
        }
        SynchronousDateTime.DebugTimeShift -= 10 * 86_400;
        for (int start = 0; start < 2; start++)
        {
            using var shop = OpenShop();
            Assert.Equal(480, Model.GetOffer("runs")!.GetTimeToComplete());
            Assert.Equal("Idle", States("rests"));
            if (start == 1)
                shop.Pass(100);
            SaveFacade.Instance.Save();
        }
        using (OpenShop())
            Assert.Equal("Started", States("rests"));
    }

    /// <summary>In hours, at each start between two with the right time, an hour after the last one.</summary>
    [Theory]
    [InlineData(-5 * 24), InlineData(5 * 24), InlineData(-5 * 24, -5 * 24), InlineData(5 * 24, 5 * 24), InlineData(5 * 24, -5 * 24), InlineData(-5 * 24, 5 * 24)]
    public void A_start_with_a_wrong_clock_neither_ends_nor_prolongs_an_offer(params int[] hoursWrong)
    {
        int hour = 0;
        Play("Started", 24, records: Bank("\"sale\": { \"duration\": 86400, \"idle_time\": 864000 }"));
        foreach (int hours in hoursWrong)
            Play(hoursWrong: hours);
        Play("Started", 23 - hoursWrong.Length);
        foreach (var (later, state, left) in ((int, string, int?)[])[(24, "Idle", null), (24 + 239, "Idle", null), (24 + 240, "Started", 24)])
        {
            hour = later;
            Play(state, left);
        }

        void Play(string? state = null, int? hoursLeft = null, int hoursWrong = 0, (string, string)[]? records = null)
        {
            SynchronousDateTime.DebugTimeShift = (hour++ + hoursWrong) * 3600;
            using var shop = OpenShop(records ?? []);
            if (state is not null)
                Assert.Equal((state, hoursLeft * 3600), (States("sale"), Model.GetOffer("sale")!.GetTimeToComplete()));
            SaveFacade.Instance.Save();
        }
    }

    [Fact]
    public void What_an_offer_gives_every_day_can_be_taken_once_a_day()
    {
        using var shop = OpenShop([
            .. Bank("""
                "daily": { "effect": "daily_delivery_DEPRECATED", "bonus": "daily_delivery/test", "completion_events": [{ "event": "QuestStart", "item": "daily" }] }
                """),
            ThreeDays,
        ]);
        Tell(EventEnum.QuestStart, "daily");
        var daily = Model.DailyProvider!;
        Assert.Equal((0, 10, 9 * 3600), (daily.ClaimBonus(), daily.NextReward, daily.TimeToNextReward));
        // In the very second in which it can be had.
        shop.Pass(9 * 3600);
        Assert.Equal((3, 10, 0), (daily.DaysLeft, daily.ClaimBonus(), daily.ClaimBonus()));
        shop.Pass(2 * 86_400);
        Assert.Equal((1, 30, 0, false), (daily.DaysLeft, daily.ClaimBonus(), daily.ClaimBonus(), daily.IsActive));
        Assert.False(daily.HasPendingRewards);
    }

    /// <summary>As when a purchase arrives so late that the next offer is there.</summary>
    [Fact]
    public void A_second_calendar_gives_its_days_beside_the_first()
    {
        int crystals = 0;
        for (int day = 0; day < 6; day++)
        {
            using var shop = OpenShop([.. Bank(""), ThreeDays]);
            if (day < 2)
                Model.CreateDailyRewardProvider(JConfigDailyDeliveryReward.Get("daily_delivery/test"), "daily");
            while (Model.DailyProvider?.ClaimBonus() is > 0 and var gift)
                crystals += gift;
            SaveFacade.Instance.Save();
            shop.Pass(86_400);
        }
        Assert.Equal(2 * (10 + 20 + 30), crystals);
        Assert.Empty(SaveFacade.UserInfo.DailyBonuses);
    }

    /// <summary>One looks every hour. In the night to the 31st of March 2030 a summer begins.</summary>
    [Theory]
    [InlineData(0, 0), InlineData(9, -5), InlineData(-5, 9), InlineData(-11, 13)]
    public void Neither_a_flight_nor_a_change_of_the_clocks_changes_the_number_of_gifts(int from, int to)
    {
        for (int hours = 0; hours < 24; hours++)
        {
            int start = new DateTime(2030, 3, 29, hours, 20, 0, DateTimeKind.Utc).ToUnixUtcTimeStamp();
            for (int flight = 1; flight < 96; flight++)
            {
                var (last, taken) = (new GiftDay(0, start), new List<int>());
                for (int hour = 0; hour < 150; hour++)
                {
                    var today = last.FindToday(new LocalDay(Zone(hour < flight ? from : to), 0), start + (hour * 3600), most: 4);
                    if (today.Gift == last.Gift || today.Gift > 3)
                        continue;
                    last = today;
                    taken.Add(today.Gift);
                }
                Assert.Equal([1, 2, 3], taken);
            }
        }
    }

    /// <param name="taken">How many gifts, the last one today.</param>
    [Theory]
    [InlineData(0, 10, 20), InlineData(1, 0, 20), InlineData(2, 0, 30)]
    public void Calendars_of_older_saves_go_on_with_what_is_left_of_them(int taken, int today, int tomorrow)
    {
        using var shop = OpenShop([.. Bank(""), ThreeDays]);
        int start = EconomyRun.Now;
        shop.Pass((9 * 3600) + (int.Max(0, taken - 1) * 86_400));
        int lastUsage = taken == 0 ? start : EconomyRun.Now + 1;
        var daily = DailyRewardProvider.Create(new TokenCachedDailyBonusFromOffer { Id = "daily_delivery/test", OfferId = "daily", StartTime = start, LastUsage = lastUsage })!;
        Assert.Equal(today, daily.ClaimBonus());
        shop.Pass(86_400);
        Assert.Equal(tomorrow, daily.ClaimBonus());
    }

    /// <summary>Its summer is that of Berlin.</summary>
    private static TimeZoneInfo Zone(int hours)
    {
        var spring = TimeZoneInfo.TransitionTime.CreateFloatingDateRule(new DateTime(1, 1, 1, 2, 0, 0), 3, 5, DayOfWeek.Sunday);
        var autumn = TimeZoneInfo.TransitionTime.CreateFloatingDateRule(new DateTime(1, 1, 1, 3, 0, 0), 10, 5, DayOfWeek.Sunday);
        var rule = TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(DateTime.MinValue.Date, DateTime.MaxValue.Date, TimeSpan.FromHours(1), spring, autumn);
        return TimeZoneInfo.CreateCustomTimeZone("Test", TimeSpan.FromHours(hours), "Test", "Test", "Test", [rule]);
    }

    private static int TimeOfDay(int hoursFromNow) =>
        (int)(EconomyRun.Beginning.ToLocalTime().AddHours(hoursFromNow).TimeOfDay.TotalSeconds);

    /// <param name="offers">Their ids.</param>
    private static string States(string offers) => string.Join(' ', offers.Split(' ').Select(static id => Model.GetOffer(id)!.StateType));

    private static void Tell(EventEnum evt, string item) => SignalsContext.Dispatch(evt, item);

    /// <summary>Offers of the bank and no others.</summary>
    private static (string, string)[] Bank(string offers) =>
    [
        (JConfigBankOffers.CONFIG_PATH, $$"""{ "bank": { {{offers}} } }"""),
        (JConfigSaleOffers.CONFIG_PATH, "{}"), (JConfigBuffOffers.CONFIG_PATH, "{}"), (JConfigAbilityOffers.CONFIG_PATH, "{}"),
    ];

    private sealed class CountedBank : IShopWindows
    {
        public int Openings { get; private set; }

        public void OpenBank(BankOpeningReason reason) => Openings++;
    }

    /// <summary>From here on, in the shop that is open.</summary>
    private void Listen()
    {
        foreach (var evt in (EventEnum[])[EventEnum.OfferActive, EventEnum.OfferStarted, EventEnum.OfferExpiredNotPurchased, EventEnum.OfferEnded])
            SignalsContext.GetEventSignalByEvent(evt.GetName()).AddListener((name, item, _, _) => _told.Add($"{name} {item}"));
    }
}
