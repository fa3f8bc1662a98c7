using Gallery;
using IAP;
using Kernova.IAP;
using MessagePack;
using Mirel.Tests.Economy;
using Offers;
using UI.Setup.DailyBonusFromOffer;

namespace Mirel.Tests.Shop;

/// <summary>The road from the tap to the goods.</summary>
public sealed class PurchaseTests : Purse, IShopWindows
{
    private static readonly (string, string)[] Half =
    [
        (JConfigBankOffers.CONFIG_PATH, """{ "bank": { "half": { "effect": "multiplicator", "duration": 1000, "lots": { "all": { "multiplicator": 1.5 } } } } }"""),
    ];

    private static TokenBankItem Lot => BankConfig.Bank.Real.Values.First(static lot => !lot.HasItems);

    private static int Crystals => PortfolioManager.Instance.CrystalsCount - 100;

    [Fact]
    public void A_purchase_arrives_once_however_the_game_ends()
    {
        int crystals;
        using (var shop = OpenShop())
        {
            crystals = Lot.Value;
            shop.Answer = static () => PaymentAnswer.Cancel;
            BuyLot(shop);
            shop.Answer = static () => PaymentAnswer.Fail;
            BuyLot(shop);
            Assert.Equal(0, Crystals);

            // It is on the disk, but the store has not heard of it.
            shop.Answer = static () => PaymentAnswer.Pay;
            shop.IsStoreDeaf = true;
            BuyLot(shop);
            BuyLot(shop);
            Assert.Equal(crystals, Crystals);
        }
        using (var shop = OpenShop())
        {
            Assert.Equal(crystals, Crystals);
            BuyLot(shop);
            Assert.Equal(2 * crystals, Crystals);
            Kernova.Saves.SaveBehavior.Instance.DisableFlush();
            BuyLot(shop);
            Assert.Equal(3 * crystals, Crystals);
        }
        string noted = Path.Combine(Engine.Storage.DataFolder, "purchases.json");
        File.WriteAllText(noted, File.ReadAllText(noted).Replace("[", """[null,{"Id":"damaged"},"""));
        using (var shop = OpenShop())
        {
            // The last one had not been saved: it has come again.
            Assert.Equal((3 * crystals, 3), (Crystals, shop.Paid));
            Assert.Equal(3, Stats.GetIntParam(StatParam.payment_count));
            SaveFacade.Instance.Save();
            Assert.False(SaveFacade.UserInfo.HasDeliveredPurchase(File.ReadLines(Path.Combine(Engine.Storage.DataFolder, "ledger")).Last()));
        }
    }

    [Fact]
    public void The_player_gets_what_the_button_showed()
    {
        using var shop = OpenShop(Half);
        int shown = Lot.GetVO().Value;
        Assert.Equal((Lot.Value * 3 / 2, 50), (shown, Lot.GetVO().OfferPercent));
        shop.Answer = () =>
        {
            shop.Pass(1000);
            // An impatient tap after the end of the offer.
            BankPurchase.Start(Lot);
            return PaymentAnswer.Pay;
        };
        BuyLot(shop);
        Assert.Equal((shown, Lot.Value), (Crystals, Lot.GetVO().Value));
        shop.Buy(Lot.GetProductId());
        Assert.Equal(shown + Lot.Value, Crystals);
    }

    /// <summary>Whether the offer is over by then or ends with the purchase; also when the game ends at the till.</summary>
    [Theory]
    [InlineData(0, false), InlineData(1000, false), InlineData(1000, true)]
    public void Gifts_of_the_days_after_a_purchase_are_promised_with_it(int secondsAtTill, bool isKilled)
    {
        string lot, product;
        using (var shop = OpenShop())
            (lot, product) = (Lot.LotId, Lot.GetProductId());
        (string, string)[] records =
        [
            (JConfigBankOffers.CONFIG_PATH, $$"""
                { "bank": { "days": { "effect": "daily_delivery_DEPRECATED", "duration": 1000, "idle_time": 1000000, "lots": { "{{lot}}": {} }, "bonus": "daily_delivery/till",
                                      "completion_events": [{ "event": "BankLotPurchased", "item": "{{lot}}" }] } } }
                """),
            ("daily_delivery/till", """{ "rewards": [{ "real": [10, 20, 30] }] }"""),
        ];
        using (var shop = OpenShop(records))
        {
            shop.Answer = () =>
            {
                shop.Pass(secondsAtTill);
                return isKilled ? PaymentAnswer.Cancel : PaymentAnswer.Pay;
            };
            BuyLot(shop);
        }
        using (var shop = OpenShop(records))
        {
            // The store has the money only now.
            if (isKilled)
                shop.Buy(product);
            Assert.Equal(4, OffersModel.Instance.DailyProvider?.DaysLeft);
            SaveFacade.UserInfo.RemoveDailyBonus(SaveFacade.UserInfo.DailyBonuses.Single());
            SaveFacade.Instance.Save();
        }
        using (var shop = OpenShop(records))
        {
            shop.Buy(product);
            Assert.Null(OffersModel.Instance.DailyProvider);
        }
    }

    [Fact]
    public void A_second_tap_waits_for_the_first_purchase_and_a_calendar_tells_what_follows()
    {
        const string Calendar = """
            { "bank": { "calendar": {
              "effect": "daily_delivery_DEPRECATED", "lots": { "three": { "multiplicator": 2 } }, "bonus": "daily_delivery/calendar",
              "completion_events": [{ "event": "BankLotPurchased", "item": "three" }] } } }
            """;
        using var shop = OpenShop((JConfigBankOffers.CONFIG_PATH, Calendar));
        var notices = new Notices();
        ShopNeighbours.Windows = notices;
        shop.Answer = static () =>
        {
            BankPurchase.Start(Lot);
            return PaymentAnswer.Pay;
        };
        BuyLot(shop);
        Assert.Equal((1, 1, 2 * Lot.Value), (notices.OpenPurchases, shop.Paid, Crystals));
        Assert.Contains($"{2 * Lot.Value}", notices.Calendar!.Amount.Replace("\u2009", "").Replace(" ", ""));
        Assert.Equal(OfferStateTypes.Ended, OffersModel.Instance.GetOffer("calendar")!.StateType);
        shop.Answer = static () => PaymentAnswer.Pay;
        BuyLot(shop);
        Assert.Equal((1, 2), (notices.OpenPurchases, shop.Paid));
    }

    [Theory]
    [InlineData(false, "TrackToAppsFlyer af_first_purchase; OfferPurchasesCount half; ProductPurchased PRODUCT; BankLotPurchased LOT; BankLotPurchased any; "
        + "BankAnyLotPurchased LOT; BankLotReceived LOT; BankLotReceived any; BankAnyLotReceived LOT")]
    [InlineData(true, "OfferPurchasesCount half; BankLotReceived LOT; BankLotReceived any; BankAnyLotReceived LOT")]
    public void A_window_that_fails_costs_neither_the_goods_nor_the_news(bool isGift, string news)
    {
        using var shop = OpenShop(Half);
        ShopNeighbours.Windows = this;
        var told = new List<string>();
        foreach (string evt in (string[])["TrackToAppsFlyer", "OfferPurchasesCount", "ProductPurchased", "BankLotPurchased", "BankAnyLotPurchased", "BankLotReceived", "BankAnyLotReceived"])
            SignalsContext.GetEventSignalByEvent(evt).AddListener((name, item, _, _) => told.Add($"{name} {item}"));
        var delivery = new DeliveryContentCommand(Lot.GetProductId(), isGift);
        delivery.Execute();
        Assert.True(delivery is { Success: true, Complete: true });
        Assert.Equal(Lot.Value * 3 / 2, Crystals);
        Assert.Equal(news.Replace("PRODUCT", Lot.GetProductId()).Replace("LOT", Lot.LotId).Split("; "), told);
        Assert.Equal(isGift ? 0 : 1, Stats.GetIntParam(StatParam.payment_count));
        Assert.Equal(1, SaveFacade.Offers.GetObject("half")!.PurchasesCount);
    }

    /// <summary>Its scripts would run in half a place.</summary>
    [Fact]
    public void A_purchase_that_arrives_while_a_place_loads_wakes_nobody_there()
    {
        using var shop = OpenShop();
        int told = 0;
        SignalsContext.GetEventSignalByEvent("ProductPurchased").AddListener((_, _, _, _) => told++);
        SignalsContext.Pause = true;
        BuyLot(shop);
        Assert.Equal((Lot.Value, 0), (Crystals, told));
        SignalsContext.Pause = false;
        Assert.Equal(1, told);
    }

    [Fact]
    public void What_is_sold_has_its_goods()
    {
        using var shop = OpenShop();
        var catalogue = JConfigInAppPurchases.Instance;
        foreach (string product in catalogue.GetAllProductIds())
        {
            var delivery = new DeliveryContentCommand(product, isGift: false);
            delivery.Execute();
            Assert.True(delivery.Success, product);
        }
        Assert.Equal(Lot.Value, BankConfig.Bank.GetTokenBankItem(Lot.GetProductId())!.Value);
        var unknown = new DeliveryContentCommand("nothing", isGift: false);
        unknown.Execute();
        Assert.True(unknown is { Success: false, Complete: true });
        Assert.Equal("unknown", catalogue.GetReferencePriceForInapp("nothing"));
        Assert.Null(IAPFacade.GetProduct("nothing"));
    }

    [Fact]
    public void What_older_content_says_of_lots_and_campaigns_is_still_read()
    {
        const string Label = """{ "text": "best", "color": "violet" }""";
        Assert.Equal("pouch", JsonCoder.Decode<TokenBankItem>($$"""{ "title": "pouch", "label": {{Label}} }""")!.Title);
        Assert.Equal("""["best",4]""", MessagePackSerializer.ConvertToJson(MessagePackSerializer.Serialize(JsonCoder.Decode<TokenBankLabel>(Label))));
        Assert.Equal(["new"], JsonCoder.Decode<JConfigInAppPurchases>("""{ "real": [{ "id": "old" }], "bank": [{ "id": "new" }] }""")!.GetAllProductIds());
        Assert.Equal((25, "go"), JsonCoder.Decode<TokenAdvCampaign>("""{ "btn": "go", "real": 25 }""") is { } campaign ? (campaign.Reward, campaign.Btn) : default);
    }

    [Fact]
    public void A_bank_is_chosen_by_currency_and_its_lots_are_in_the_order_of_the_segment()
    {
        using var run = Start();
        TokenBank Bank(string currency) => new() { Title = currency, Currency = currency };
        var banks = new BankConfig { BankList = [Bank("RUB,UAH"), Bank(""), Bank("EUR")] };
        Assert.Equal(["RUB,UAH", "EUR", ""], ((string[])["UAH", "EUR", "USD"]).Select(currency => banks.Choose(currency).Title));
        Assert.Empty(new BankConfig().Choose("USD").Real);

        var lots = new TokenBank { Real = new() { ["c"] = new(), ["a"] = new() } };
        Assert.Equal(["a", "c"], lots.GetSortedLotIds());
        lots.SlotOrder = new() { ["default"] = ["c", "x", "a"], ["others"] = ["a"] };
        lots.UpdateSortedTokens();
        Assert.Equal([lots.Real["c"], lots.Real["a"]], lots.SortedTokens);
    }

    [Theory]
    [InlineData(3, 1.5f, 4, 50)]
    [InlineData(5, 1.5f, 8, 50)]
    [InlineData(100, 1.3f, 130, 30)]
    [InlineData(100, null, 100, 0)]
    public void An_offer_adds_to_a_lot(int value, float? multiplicator, int shown, int percent)
    {
        var now = new TokenBankItem { Value = value, Icon = "own" }.GetVoWithLotInfo(new TokenBankOfferLotInfo { Multiplicator = multiplicator });
        Assert.Equal(new("own", shown, percent), now);
    }

    void IShopWindows.CloseBank() => throw new InvalidOperationException("The window is stuck.");

    void IShopWindows.ShowBoughtLot(List<TokenReward> rewards) => throw new InvalidOperationException("The window is missing.");

    private sealed class Notices : IShopWindows
    {
        public int OpenPurchases { get; private set; }

        public DailyOfferReceived? Calendar { get; private set; }

        public void ShowOpenPurchase() => OpenPurchases++;

        public void ShowBoughtCalendar(DailyOfferReceived calendar) => Calendar = calendar;
    }

    private static void BuyLot(ShopRun shop)
    {
        BankPurchase.Start(Lot);
        shop.Pass(0);
        shop.Pass(0);
    }
}
