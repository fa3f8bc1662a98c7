using System.Text;
using Events;
using Kernova.ABTests;
using Kernova.Utils.Compress;
using Match3;
using Mirel.Economy;
using Mirel.LiveOps;
using Mirel.Location;
using Mirel.Quests;
using Mirel.Social;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Offers;

namespace Persistence.Tests;

/// <summary>What the entries keep, in which form, and what of older forms they understand.</summary>
public sealed class EntryTests : IDisposable
{
    public void Dispose() => Directory.Delete(Storage.DataFolder, recursive: true);

    [Fact]
    public void Everything_comes_back_as_it_was()
    {
        using (var run = new Run())
        {
            Fill();
            Assert.True(Run.Save.Save());
        }
        string first = Content();
        using (new Run())
        {
            Assert.Equal((500, 7, 4, 1000), (SaveFacade.UserInfo.Exp, SaveFacade.UserInfo.Level, SaveFacade.UserInfo.Lives, SaveFacade.UserInfo.LifeRestoreTime));
            Assert.Equal("2020-01-01T00:00:00", SaveFacade.Stats.GetParam("text"));
            Assert.Equal(ECurrency.Crystals, SaveFacade.UserInfo.Real.Currency);
            var conditions = SaveFacade.Quests.GetTask("quest_lines/main", "quests/first", "3")!.Events!;
            var any = Assert.IsType<TokenOrListEvents>(conditions[0]);
            Assert.Equal(4, Assert.IsType<TokenActivationEvent>(any.OrList![0]).Value);
            Assert.IsType<TokenNotEvent>(any.OrList[1]);
            Assert.True(SaveFacade.CachedM3Level.Get("level_1", out var level));
            Assert.Equal(2, level.Width);

            // Written once more, whole: nothing doubles and nothing is lost on the way through memory.
            Touch();
            Assert.True(Run.Save.Save());
        }
        Assert.Equal(first, Content());
    }

    /// <summary>As when another device has gone further: nothing of the first save gets into it, neither saved nor about to be.</summary>
    [Theory]
    [InlineData("full", "new"), InlineData("new", "full"), InlineData("full", "other"), InlineData("other", "full")]
    public void A_save_that_takes_the_place_of_another_stays_as_it_was(string first, string second)
    {
        byte[] coming;
        using (new Run())
        {
            Play(second);
            Assert.True(Run.Save.Save());
            // Entries in which nothing has happened yet are not there.
            coming = Run.Save.GetPackedBytes()!;
        }
        using (new Run())
        {
            Touch();
            Assert.True(Run.Save.Save());
        }
        string expected = Content();
        Directory.Delete(Storage.DataFolder, recursive: true);

        using (new Run())
        {
            Play(first);
            Assert.True(Run.Save.Save());
            Play("other");
            Run.Save.WriteEntries();
            Play("other");
            Assert.True(Run.Save.Update(coming));
            Touch();
            Assert.True(Run.Save.Save());
        }
        Assert.Equal(expected, Content());
    }

    [Fact]
    public void A_saved_list_knows_its_changes()
    {
        var list = ChangableList<string>.Get(["a"]);
        list.Add("b");
        list.RemoveObjet("c");
        Assert.False(list.IsChanged);
        list.RemoveObjet("a");
        Assert.Equal((true, "b", null), (list.IsChanged, list.GetObject(0), list.GetObject(1)));
        list.IsChanged = false;
        list.AddObject("c");
        Assert.Equal((true, """["b","c"]"""), (list.IsChanged, JsonConvert.SerializeObject(list)));
    }

    [Fact]
    public void The_first_test_of_the_player_has_an_address()
    {
        using var run = new Run();
        Assert.Null(SaveFacade.AbTests.GetFirstTestUrl());
        SaveFacade.AbTests.AddObject(7, new TokenABTest { Url = "ab_7" });
        SaveFacade.AbTests.AddObject(3, new TokenABTest { Url = "ab_3" });
        Assert.Equal("ab_7", SaveFacade.AbTests.GetFirstTestUrl());
    }

    [Fact]
    public void Records_have_the_form_that_other_versions_know()
    {
        using (new Run())
            Run.Save.Save();
        var user = Read("userData.sav")["info"]!;
        Assert.Equal(1, (int?)user["level"]);
        Assert.Equal("""{"buy":[],"grind":0,"prize":0}""", Sorted(user["crystall"]!));
        Assert.Null(user["email"]);
        Assert.Null(user["test_user"]);
        Assert.Equal("""{"music":true,"sound":true}""", Sorted(Read("miscInfo.sav")["info"]!["settings"]!));

        using (new Run())
        {
            Fill();
            Run.Save.Save();
        }
        Assert.Equal($$"""{"endless_lives":{{SaveFacade.Abilities.TemporaryAbilities[Abilities.endless_lives]}}}""", Sorted(Read("abilities.sav")["info"]!["temp_abilities"]!));
        Assert.Equal(
            """{"direction":[1,0],"exist":true,"flip":false,"identifier":"objects/barrel@7_3","position":[7,3],"state":"open"}""",
            Sorted(Read("locations/location/forest.sav")["objects"]![0]!));
        Assert.Equal("""{"completed":true,"is_hide_on_expire":true,"last_prolong":0,"quests":{},"time_started":5}""", Sorted(Read("quests.sav")["quest_lines"]!["quest_lines/side"]!));
        Assert.Equal("""{"ask_count":0,"composit_items":[],"craft_count":0,"grind_count":5,"prize_count":0}""", Sorted(Read("inventory.sav")["resources/energy"]!));
    }

    [Fact]
    public void Of_too_many_kept_levels_the_oldest_goes()
    {
        using var run = new Run();
        var kept = SaveFacade.CachedM3Level;
        Keep("won", "old", "new");
        kept.Remove("won");
        Keep("newer", "newest");
        Assert.Equal(["new", "newer", "newest"], kept.Data.Levels.Keys);

        void Keep(params string[] levels) => Array.ForEach(levels, level => kept.Set(level, new JConfigTiledLevel(1, 1, [], null, null, [])));
    }

    [Fact]
    public void A_run_of_a_level_won_before_counts_for_its_object()
    {
        using (new Run())
        {
            var levels = SaveFacade.Match3;
            levels.AddCompletedLevel("level_1");
            levels.StartNewSession("lamp", "lit", "level_1", 0);
            Assert.False(levels.IsSessionWon("lamp", "lit", 0));

            levels.MarkTargetsReached("level_1", 3);
            Assert.Equal((true, 3), (levels.IsSessionTargetsReached("lamp", "lit", 0), levels.GetLastSessionCollectedCoins()));

            levels.AddCompletedLevel("level_1");
            Assert.True(levels.IsSessionWon("lamp", "lit", 0));
        }
    }

    [Fact]
    public void Older_forms_are_understood()
    {
        Write(
            ("userData.sav", """{"info":{"user_name":"Ada","experience":12,"unknown":[1],"coins":{"grind":3,"buy":[{"real_value":1.5,"buy_value":4,"timestamp":9},{"buy_value":1,"timestamp":2}]}}}"""),
            ("inventory.sav", """{"resources/energy":{"grind_count":1,"buy_count":4,"buy_list":[{"item_count":2,"real_value":3,"timestamp":1}]}}"""),
            ("mini_events.sav", """{"info":{"name":"tree","progress":2,"completions_list":[{"name":"tree","c_count":3}]}}"""),
            ("machines.sav", """{"cauldron":{"repair_end":-1,"craft_end":55,"craftItem":"","craft_value":3,"craft_data":{"a":"b"}}}"""),
            ("tutorials.sav", """{"swap":{"count":2}}"""));
        using var run = new Run();
        Assert.Empty(run.Reports);
        Assert.False(SaveFacade.IsFirstGameSession);
        Assert.Equal((8, 1, 12), (SaveFacade.UserInfo.Coins.Count, SaveFacade.UserInfo.Level, SaveFacade.UserInfo.Exp));
        Assert.Equal(2, SaveFacade.UserInfo.Coins.BuyHistory[0].Timestamp);
        Assert.Equal(7, SaveFacade.Inventory.CountItem("resources/energy"));
        Assert.Equal(0, SaveFacade.Machines.GetCraftEnd("cauldron"));
        Assert.Equal((2, MiniEvents.EventType.ProgressStair), (SaveFacade.MiniEvents.Progress("tree"), SaveFacade.MiniEvents.GetCachedEvent("tree")!.Type));
        Assert.Equal(3, SaveFacade.MiniEvents.GetCompletionInfo("tree|ProgressStair")!.SucceedCount);

        // A later completion alone is reason enough to save.
        SaveFacade.Tutorials.SetTutorialPassed("swap");
        Run.Save.Save();
        Assert.Equal(3, (int?)Read("tutorials.sav")["swap"]!["count"]);
    }

    [Fact]
    public void What_is_spent_is_split_by_where_it_came_from()
    {
        using var run = new Run();
        var crystals = new TokenCachedCrystals(5, 3, [new(3, 20, 2), new(2, 10, 1)]);
        Assert.Null(crystals.Substract(ECurrency.Coins, 1));
        Assert.Null(crystals.Substract(ECurrency.Crystals, 39));
        var spent = crystals.Substract(ECurrency.Crystals, 12)!;
        Assert.Equal((5, 3, 4, 0.8f), (spent.Grind, spent.Prize, spent.BuyCount, spent.RealCost));
        Assert.Equal((0, 0, 26, 1.2f), (crystals.Grind, crystals.Prize, crystals.BuyCount, crystals.BuyHistory[0].RealValue));
        Assert.Equal(0, crystals.Substract(ECurrency.Crystals, 26)!.Grind + crystals.Count);

        var inventory = SaveFacade.Inventory;
        var told = new List<int>();
        inventory.SubscribeOnChange("herb", told.Add);
        inventory.SubscribeOnAnyChange((item, change) => told.Add(item.Length * change));
        inventory.AddItem("herb", new TokenInventoryItem("herb", 2, ItemTypeEnum.PRIZE));
        inventory.AddItem("herb", new TokenInventoryItem("herb", 6, ItemTypeEnum.CRAFT));
        inventory.AddItem("herb", new TokenInventoryItem("herb", 3, spent));
        Assert.Null(inventory.RemoveItem("herb", 12));
        var removed = inventory.RemoveItem("herb", 9)!;
        Assert.Equal((9, 3, 6), (removed.Count, removed.PrizeValue, removed.CraftValue));
        Assert.Equal(2, inventory.CountItem("herb"));
        Assert.Equal(8 / 3f, inventory.GetItem("herb")!.BuyValue, 0.001f);
        inventory.AddItem("weed", new TokenInventoryItem("weed", 1, ItemTypeEnum.GRIND));
        inventory.RemapItem("weed", "herb");
        Assert.Equal(3, inventory.RemoveItem("herb", 3)!.Count);
        Assert.Equal(0, inventory.Count);
        Assert.Equal([2, 8, 6, 24, 3, 12, -9, -36, 4, -3, -12], told);
    }

    private static void Play(string player)
    {
        if (player == "full")
            Fill();
        if (player != "other")
            return;
        SaveFacade.UserInfo.Exp = 3;
        SaveFacade.MiscInfo.SaveMusic(isOn: false);
        SaveFacade.Inventory.AddItem("resources/coin", new TokenInventoryItem("resources/coin", 1, ItemTypeEnum.GRIND));
        SaveFacade.Quests.SaveQuestLineViewed("quest_lines/other");
        SaveFacade.Locations.IncCachedInteraction("location/forest", "objects/well", 1, 1);
        SaveFacade.Locations.IncCachedInteraction("location/hill", "objects/well", 1, 1);
        SaveFacade.Machines.SaveProgress("workbench", 5, "plank", -1);
        SaveFacade.Match3.AddCompletedLevel("level_2");
    }

    [Fact]
    public void A_value_of_a_wrong_kind_costs_nothing_beside_it()
    {
        Write(
            ("userData.sav", """{ "info": { "adv_campaign": null, "experience": "much", "level": 7, "crystall": { "buy": [""], "grind": {}, "prize": 20 }, "coins": "" } }"""),
            ("quests.sav", """{ "quest_lines": { "quest_lines/lost": "", "quest_lines/main": { "completed": true, "last_prolong": [], "quests": { "quests/one": { "tasks": { "1": { "events": [{ "event": "ItemUsed", "item": "spoon", "value": "many" }] } } } } } } }"""),
            ("locations/location/forest.sav", """{ "objects": ["", 5, { "identifier": "objects/gate", "state": "open", "position": "here" }] }"""));
        using var run = new Run();
        Assert.Equal((7, 20, 0), (SaveFacade.UserInfo.Level, SaveFacade.UserInfo.Real.Count, SaveFacade.UserInfo.Coins.Count));
        Assert.True(Assert.Single(SaveFacade.Quests.QuestLines).Value.Completed);
        Assert.Equal("spoon", Assert.IsType<TokenActivationEvent>(Assert.Single(SaveFacade.Quests.GetTask("quest_lines/main", "quests/one", "1")!.Events!)).Item);
        Assert.Equal("open", Assert.Single(SaveFacade.Locations.Get("location/forest")!.Objects).State);
    }

    private static void Fill()
    {
        SaveFacade.UserInfo.PersonId = "id-1";
        (SaveFacade.UserInfo.Exp, SaveFacade.UserInfo.Level, SaveFacade.UserInfo.Lives, SaveFacade.UserInfo.LifeRestoreTime) = (500, 7, 4, 1000);
        SaveFacade.UserInfo.Real.AddBuyHistory(new TokenCachedCurrencyPack(4.99f, 100, 3));
        SaveFacade.UserInfo.EndHouse("main");
        SaveFacade.UserInfo.AddDailyBonus(new TokenCachedDailyBonusFromOffer { Id = "bonus", StartTime = -4 });
        SaveFacade.MiscInfo.SaveLocalization("German");
        SaveFacade.MiscInfo.AddSocialPendingRewardForJoinGroup(Kernova.Social.SocialType.FB);
        SaveFacade.MiscInfo.SaveSocialReward(SocialRewardType.JoinGroup, Kernova.Social.SocialType.FB);
        SaveFacade.Inventory.AddItem("resources/energy", new TokenInventoryItem("resources/energy", 5, ItemTypeEnum.GRIND));
        SaveFacade.Abilities.Prolong(Abilities.endless_lives, 77);
        SaveFacade.Recipes.MarkRecipesShown(["soup", null, "soup"]);
        SaveFacade.Chests.SetLastFreeReceive("wood", 8);
        SaveFacade.Stats.SetParam("text", "2020-01-01T00:00:00");
        SaveFacade.Stats.Increment("session_count", 2);
        SaveFacade.AbTests.AddObject(4, new() { TestId = 4, Name = "speed", Group = "a" });
        SaveFacade.Friends.AddPendingFriend(new TokenPendingFriend { Id = "f", Type = InviteFriendType.Vk });
        SaveFacade.Tutorials.SetTutorialPassed("swap");
        SaveFacade.Quests.SaveQuestLine("quest_lines/side", new TokenCachedQuestLine { Completed = true, IsHideOnExpire = true, TimeStarted = 5 });
        SaveFacade.Quests.SaveTask("quest_lines/main", "quests/first", "3", new TokenCachedTask
        {
            Id = 3,
            Events = [new TokenOrListEvents { OrList = [new TokenActivationEvent { Event = "QuestComplete", Value = 4 }, new TokenNotEvent { Not = new TokenActivationEvent { Event = "LevelUp" } }] }],
        });
        SaveFacade.Quests.SaveMultitaskSession(new() { SessionIdentifier = "gate/open", Task = "quests/first/3", Stage = 1, TotalStages = 3 });
        SaveFacade.DailyQuests.AddCompletedLevel("level_1", 6);
        SaveFacade.Match3.StartNewSession("gate", "open", "level_1", 1);
        SaveFacade.Match3.AddCompletedLevel("level_1");
        SaveFacade.CachedM3Level.Set("level_1", new JConfigTiledLevel(2, 1, [], null, null, new() { [0] = "" }));
        SaveFacade.Locations.AddModifiedObject("location/forest", new TokenCachedObject
        {
            Identifier = "objects/barrel@7_3",
            Position = new(7, 3),
            Direction = new(1, 0),
            IsExist = true,
            State = "open",
        });
        SaveFacade.Locations.IncCachedInteraction("location/forest", "objects/barrel", 2, 1);
        SaveFacade.Machines.SaveProgress("cauldron", 99, "soup", -1);
        SaveFacade.Machines.GetMonetizationPointData("cauldron").Payed = 2;
        SaveFacade.CollectionScenes.SaveScene("gates", new TokenCollectionScene { State = "Open" });
        SaveFacade.MiniEvents.WriteStartedEvent(new TokenMiniEvent { Name = "tree", Duration = 60, EventType = MiniEvents.EventType.BuffAccumulator }, "all");
        SaveFacade.MiniEvents.CompleteEvent("tree", allRewardsCollected: true);
        SaveFacade.DailyBonus.SetClaimedReward("day1", [new TokenReward("resources/coin", 3)]);
        SaveFacade.LuckyWheel.SpinsCounter = 3;
        SaveFacade.Offers.SetObject("sale", new OfferSavedData { StateType = OfferStateTypes.Started, CompletionEvents = [new TokenEventSegment { Traffic = "organic" }] });
    }

    private static void Touch()
    {
        SaveFacade.Abilities.SetChanged();
        SaveFacade.Offers.SetChanged();
        SaveFacade.Stats.SetChanged();
        SaveFacade.DailyQuests.SetChanged();
        SaveFacade.MiniEvents.SetChanged();
        SaveFacade.AbTests.SetChanged();
        SaveFacade.Quests.SetChanged();
        SaveFacade.Machines.SetChanged();
        SaveFacade.Recipes.SetChanged();
        SaveFacade.Inventory.SetChanged();
        SaveFacade.DailyBonus.SetChanged();
        SaveFacade.Friends.SetChanged();
        SaveFacade.Tutorials.SetChanged();
        SaveFacade.Match3.SetChanged();
        SaveFacade.CachedM3Level.SetChanged();
        SaveFacade.LuckyWheel.SetChanged();
        SaveFacade.CollectionScenes.SetChanged();
        SaveFacade.Chests.SetChanged();
        SaveFacade.Locations.Get("location/forest");
    }

    private static Dictionary<string, byte[]> Entries() =>
        new StreamPacker(new SaveSettings()).Unpack(File.ReadAllBytes(new FileSavePaths(Storage.DataFolder).MainPath));

    private static JToken Read(string entry) => JToken.Parse(Encoding.UTF8.GetString(new ZipImplementation().DecompressBuffer(Entries()[entry])!));

    /// <summary>The whole save as text, without the time of writing.</summary>
    private static string Content() => string.Join('\n', Entries().Keys.Where(static entry => entry != SaveContents.NAME).Order().Select(entry =>
    {
        var content = Read(entry);
        content.SelectToken("info.last_save_time")?.Parent!.Remove();
        return entry + content;
    }));

    private static string Sorted(JToken token) => Sort(token).ToString(Newtonsoft.Json.Formatting.None);

    private static JToken Sort(JToken token) => token is JObject record
        ? new JObject(record.Properties().OrderBy(static property => property.Name, StringComparer.Ordinal).Select(static property => new JProperty(property.Name, Sort(property.Value))))
        : token;

    private static void Write(params (string Name, string Json)[] entries) =>
        new StreamPacker(new SaveSettings()).Pack(
            File.Create(new FileSavePaths(Storage.DataFolder).MainPath),
            entries.ToDictionary(entry => entry.Name, entry => new ZipImplementation().CompressBuffer(Encoding.UTF8.GetBytes(entry.Json))!));
}
