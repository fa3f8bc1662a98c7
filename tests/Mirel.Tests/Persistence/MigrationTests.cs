/*
 * Puts an old state into the shared SaveFacade, runs a migration command over it and checks what
 * the save holds afterwards. Rules are written as JSON in the tests and go through Read and
 * Migrate, often twice, since a step that is done must not be done again. The last two tests go on
 * to the windows that tell the player about gifts and exchanged items. xUnit makes a new instance
 * for each case, so the interface is set up afresh and Dispose removes the saved games before the
 * next one.
 */
using Kernova.ABTests;
using Mirel.Tests.Ui;
using Newtonsoft.Json;

namespace Mirel.Tests.Persistence;

/// <summary>Saves of older versions, brought to the present form.</summary>
public sealed class MigrationTests : IDisposable
{
    private readonly InterfaceUnderTest _interface = new();

    /// <summary>
    /// Asks SaveFacade each time, so a test sees the present entry even after a migration or a load
    /// has put another in its place.
    /// </summary>
    private static UserInfoEntry Player => SaveFacade.UserInfo;

    /// <summary>
    /// Looks at the numbers 1 to 40 only, so completed entries with other names, such as
    /// "migration_7.5", don't appear.
    /// </summary>
    private static string[] Completed => [.. Enumerable.Range(1, 40).Select(static level => $"{level}").Where(SaveFacade.Match3.IsLevelCompleted)];

    public void Dispose()
    {
        _interface.Dispose();
        SavedGames.Delete();
    }

    [Theory]
    [InlineData("2.1")]
    [InlineData(null)]
    [InlineData("beta")]
    public void An_old_questline_gives_way_once_whatever_version_the_save_names(string? version)
    {
        // The unfinished mill alone is enough for the first rule. The finished tower passes its
        // completion on to the castle, without a message and without touching the levels. The last
        // rule would turn the new river into the sea, but it asks for an A/B test that the player
        // isn't in.
        var rules = Read("""
            {
              "skip_mainline_from_versions": ["2.1"],
              "questlines_completion_version": "2.20",
              "questlines_completion_rules": [
                { "old_names": ["quest_lines/mill", "quest_lines/pond"], "new_name": "quest_lines/river", "start_m3Level": 4,
                  "message": { "header": "h", "description": "d", "image": "i", "reward": [{ "item": "resources/coin", "value": 7 }] } },
                { "old_names": ["quest_lines/tower"], "new_name": "quest_lines/castle", "start_m3Level": 20, "message": { "header": "never" } },
                { "old_names": ["quest_lines/river"], "new_name": "quest_lines/sea", "ab_tests": ["other"] }
              ]
            }
            """);
        SaveFacade.Quests.SaveQuestLine("quest_lines/mill", new TokenCachedQuestLine());
        SaveFacade.Quests.SaveQuestLine("quest_lines/tower", new TokenCachedQuestLine { Completed = true });
        SaveFacade.Match3.AddCompletedLevel("9");
        (Player.Revision, Player.AppVersion) = (11, version);

        Migrate(rules);

        Assert.Equal((12, NativeHelper.GetCurrentVersion(), "river", version == "2.1"), (Player.Revision, Player.AppVersion, Player.CurrentHouseName, Player.IsNeedSkipMainline));
        // The save also holds the grandfather questline, which the test didn't add, so it is left
        // out of the comparison.
        Assert.Equal([("quest_lines/river", false), ("quest_lines/castle", true)], SaveFacade.Quests.QuestLines.Where(static line => line.Key is not "quest_lines/grandfather").Select(static line => (line.Key, line.Value.Completed)));
        // Starting at level 4 means that 1 to 3 count as completed and the 9 from before is
        // dropped.
        Assert.Equal(["1", "2", "3"], Completed);
        Assert.Equal(3, SaveFacade.Match3.GetLevelCounter("mainline"));
        Assert.Equal("h", Assert.Single(SaveFacade.MiscInfo.Gifts).HeaderLocalization);

        // If the rules ran a second time, level 4 would be lost again and a second gift would
        // appear. The revision, now 12, keeps them from it.
        SaveFacade.Match3.AddCompletedLevel("4");
        Migrate(rules);
        Assert.Equal(4, Completed.Length);
        Assert.Single(SaveFacade.MiscInfo.Gifts);
    }

    [Fact]
    public void A_migration_that_breaks_off_leaves_the_save_as_it_was()
    {
        SaveFacade.Quests.SaveQuestLine("quest_lines/mill", new TokenCachedQuestLine());
        SaveFacade.Match3.AddCompletedLevel("9");
        (Player.Revision, Player.AppVersion) = (11, "2.1");
        // The old state is written out first, so there is a whole save to keep when the migration
        // fails.
        Assert.True(SaveFacade.Instance.Save());
        // The first round has no successor and must leave revision 11, the mill and level 9. The
        // second starts from what the first left behind, and succeeds only if nothing was half
        // changed. The quotes belong to the value, so that null can be a JSON null.
        foreach (string successor in (string[])["null", "\"quest_lines/river\""])
        {
            Migrate(Read($$"""
                { "questlines_completion_version": "2.20", "questlines_completion_rules": [{ "old_names": ["quest_lines/mill"], "new_name": {{successor}}, "start_m3Level": 4 }] }
                """));
            bool isDone = successor != "null";
            Assert.Equal((isDone ? 12 : 11, !isDone, isDone), (Player.Revision, SaveFacade.Quests.QuestLines.ContainsKey("quest_lines/mill"), SaveFacade.Quests.QuestLines.ContainsKey("quest_lines/river")));
            Assert.Equal(isDone ? ["1", "2", "3"] : ["9"], Completed);
        }
    }

    /// <summary>
    /// Either sign is enough: a revision above 12 or a version above the present one.
    /// </summary>
    [Theory]
    [InlineData(99, "2.1")]
    [InlineData(12, "99.0")]
    public void The_save_of_a_newer_game_is_copied_once_before_this_one_writes_it(int revision, string version)
    {
        (Player.Revision, Player.AppVersion) = (revision, version);
        SaveFacade.Instance.Save();
        // Taken before the migration, since the copy must hold these bytes and not what the later
        // Save writes. Single fails if the second migration adds another copy.
        byte[] saved = SaveFacade.Instance.GetPackedBytes()!;
        Migrate(Read("{}"));
        SaveFacade.Instance.Save();
        Migrate(Read("{}"));
        Assert.Equal(saved, File.ReadAllBytes(Assert.Single(Directory.GetFiles(Storage.DataFolder, "save_newer_*"))));
    }

    /// <summary>
    /// A save at revision 10 passes through older steps as well. A start at level 3 leaves the
    /// counter at 2, whatever Match3Level said, and a test listed as closed stops being active.
    /// </summary>
    [Fact]
    public void Small_steps_of_long_ago_still_count()
    {
        var rules = Read("""
            { "start_m3_level_after_drop": 3, "closed_ab_tests": ["old"], "fix_mainline_questlines": { "quest_lines/new": { "end_questlines": ["quest_lines/past"] } } }
            """);
        SaveFacade.Quests.SaveQuest("quest_lines/mill", "quests/ml_1_07_carl/quest_8", new TokenCachedQuest());
        SaveFacade.AbTests.AddObject(5, new TokenABTest { TestId = 5, Name = "old", Url = "ab_old" });
        (Player.Revision, Player.Match3Level) = (10, 6);
        Migrate(rules);
        Assert.Equal((2, true, false), (SaveFacade.Match3.GetLevelCounter("mainline"), SaveFacade.Match3.IsLevelCompleted("migration_7.5"), SaveFacade.AbTests.HasActiveTests()));
        Assert.Null(SaveFacade.Quests.GetQuestLine("quest_lines/past"));

        // The past questline is completed only once its successor is in the save, and this is
        // looked at again on a later run, not just on the first.
        SaveFacade.Quests.SaveQuestLine("quest_lines/new", new TokenCachedQuestLine());
        Migrate(rules);
        Assert.True(SaveFacade.Quests.GetQuestLine("quest_lines/past")!.Completed);
    }

    [Fact]
    public void A_gift_waits_in_the_save_until_the_player_has_it()
    {
        SaveFacade.MiscInfo.Gifts.Add(new("h", "d", "i", [new TokenReward("resources/coin", 7)]));
        Assert.True(SaveFacade.Instance.Save());
        // Loading again shows that the gift survives being written and read. The coins are counted
        // after it, so that only the gift can make the difference.
        SaveFacade.Instance.LoadSave();
        SaveFacade.Instance.LoadEntries();
        int coins = PortfolioManager.Instance.Coins.Count;

        UIAutoShowWindowsController.Instance.ProcessAutoShowingWindows();
        _interface.Wait();
        Assert.Equal(["ServerMessage.RewardServerMessage"], _interface.Opened.TakeLast(1));
        // The gift stays in the save while its window is open, so leaving the game before Ok
        // doesn't lose it. Ok pays the 7 coins and removes it.
        Assert.Single(SaveFacade.MiscInfo.Gifts);
        _interface.Press("Ok");
        _interface.Wait();
        Assert.Equal((0, coins + 7), (SaveFacade.MiscInfo.Gifts.Count, PortfolioManager.Instance.Coins.Count));
    }

    [Fact]
    public void Things_with_a_new_id_join_the_others_and_are_made_up_for_once()
    {
        const string Pair = "craft_items/m3/bomb_n_column_row";
        SaveFacade.Inventory.AddItem("craft_items/m3/bomb", new TokenInventoryItem("craft_items/m3/bomb", 2, ItemTypeEnum.GRIND));
        SaveFacade.Inventory.AddItem(Pair, new TokenInventoryItem(Pair, 1, ItemTypeEnum.GRIND));
        // Marks the exchange as not yet done. The 2 bombs then join the 1 pair to make 3, and the
        // second command must leave that alone.
        SaveFacade.MiscInfo.ItemsChange.ExchangeRevision = 0;
        new RemapGrindItemsCommand().Execute();
        new RemapGrindItemsCommand().Execute();
        Assert.Equal((0, 3), (SaveFacade.Inventory.CountItem("craft_items/m3/bomb"), SaveFacade.Inventory.CountItem(Pair)));

        for (int time = 0; time < 2; time++)
        {
            UIAutoShowWindowsController.Instance.ProcessAutoShowingWindows();
            _interface.Wait();
            // The extra item is there while the window is still open, making 4. The second round
            // must neither add a fifth nor show the window again.
            Assert.Equal(4, SaveFacade.Inventory.CountItem(Pair));
            InterfaceUnderTest.Windows.BackButtonPressed();
            _interface.Wait();
        }
        Assert.Single(_interface.Opened, static window => window == "Changes.RemapResources");
    }

    private static SaveMigrationConfig Read(string text) => JsonConvert.DeserializeObject<SaveMigrationConfig>(text)!;

    /// <summary>
    /// A new command each time, so whatever keeps a step from being repeated has to come from the
    /// save and not from the command.
    /// </summary>
    private static void Migrate(SaveMigrationConfig rules) => new VersionMigrationCommand(rules).Execute();
}
