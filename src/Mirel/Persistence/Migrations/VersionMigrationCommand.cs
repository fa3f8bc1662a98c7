using Kernova.ABTests;
using Kernova.Saves;
using Kernova.Utils.Files;
using Match3;
using ServerMessages;

namespace Mirel.Persistence;

/// <summary>Brings a save of an older version of the game to the present form. All of it is in the save, or nothing.</summary>
/// <param name="config">Left out, the game's own.</param>
public sealed class VersionMigrationCommand(SaveMigrationConfig? config = null) : AbstractFakeProgressCommand
{
    private const string Mainline = "mainline";
    private const int LastRevisionBeforeDrop = 10;
    private const string DroppedQuest = "quests/ml_1_07_carl/quest_8";
    private const string TestWithoutDrop = "ab_1039_b";
    private const string DropMarker = "migration_7.5";

    private static UserInfoEntry Player => SaveFacade.UserInfo;

    private static Match3Entry Levels => SaveFacade.Match3;

    private static QuestEntry Quests => SaveFacade.Quests;

    /// <summary>The player's levels begin anew: from this one on, counted from 1.</summary>
    public static void ResetM3LevelsTo(int startLevel)
    {
        Levels.ResetCompletedLevelsByMigration();
        string[] passed = [.. (ConfigLevelsOrder.GetInstanceByMigration().QuestLines.GetValueOrDefault(Mainline) ?? [])
            .Take(Math.Max(0, startLevel - 1)).Select(static level => level.LevelName)];
        foreach (string level in passed)
        {
            Levels.AddCompletedLevel(level);
            SaveFacade.CachedM3Level.Remove(level);
        }
        Levels.SetLevelCounter(Mainline, passed.Length);
    }

    protected override void ExecInternal()
    {
        if ((config ?? ConfigManager.GetConfigWithoutCheck<SaveMigrationConfig>(SaveMigrationConfig.CONFIG_PATH)) is { } rules)
        {
            try
            {
                SaveFacade.Instance.KeepTogether(() => Migrate(rules));
            }
            catch (Exception e)
            {
                Log.Exception(e, this);
            }
        }
        NotifySuccess();
    }

    /// <summary>A version that is missing or unreadable is older than all others.</summary>
    private static Version ReadVersion(string? text) => Version.TryParse(text, out var version) ? version : new Version(0, 0);

    private static void Migrate(SaveMigrationConfig rules)
    {
        string installed = NativeHelper.GetCurrentVersion();
        string? stored = Player.AppVersion;
        if (Player.Revision < GameConsts.CURRENT_SAVE_REVISION || stored != installed)
        {
            string versions = $"{stored} -> {installed}";
            Log.RequiredInfo($"Migration, save revision {Player.Revision} -> {GameConsts.CURRENT_SAVE_REVISION}, app version {versions}");
            BugTrack.AddGameMeta("Migration", versions);
            if (Player.Revision > GameConsts.CURRENT_SAVE_REVISION || ReadVersion(stored) > ReadVersion(installed))
                SaveFacade.Instance.SetAside(SetAsideReason.Newer);
            TakeAllSteps(rules, stored);
            (Player.Revision, Player.AppVersion) = (GameConsts.CURRENT_SAVE_REVISION, installed);
            FileFacade.DeleteDirectoryRecursiveSafe(UILoader.UiBundlesPath);
        }
        foreach (var (questline, fix) in rules.FixMainlineClusters ?? [])
        {
            if (Quests.GetQuestLine(questline) is not null)
                fix.QuestlinesToComplete?.ForEach(Quests.ForceCompleteQuestLine);
        }
    }

    /// <summary>The next start takes them again, and must find the save as it was: a questline that gave way would have no successor.</summary>
    private static void TakeAllSteps(SaveMigrationConfig rules, string? stored)
    {
        try
        {
            TakeSteps(rules, stored);
        }
        catch
        {
            SaveFacade.Instance.LoadEntries();
            throw;
        }
    }

    private static void TakeSteps(SaveMigrationConfig rules, string? stored)
    {
        if (Levels.GetLevelCounter(Mainline) < Player.Match3Level)
        {
            Levels.SetLevelCounter(Mainline, Player.Match3Level);
            Player.Match3Level = 0;
        }
        if (rules.SkipMainlineFromVersions.Contains(stored ?? ""))
            Player.IsNeedSkipMainline = true;
        if (Player.Revision <= LastRevisionBeforeDrop && Quests.GetQuest(DroppedQuest) is { Completed: false } && !IsInTest(TestWithoutDrop))
        {
            ResetM3LevelsTo(rules.StartM3LevelAfterMigration);
            Levels.AddCompletedLevel(DropMarker);
        }
        if (ReadVersion(stored) < ReadVersion(rules.QuestlinesMigrationVersion))
            ReplaceQuestlines(rules.QuestlinesMigrationRules ?? []);
        if (rules.ClosedABTests is { Count: > 0 } closed)
            CloseTests(closed);
    }

    private static bool IsInTest(params ReadOnlySpan<string> names)
    {
        foreach (var test in SaveFacade.AbTests.GetTestsByIdDescending())
        {
            if (names.Contains(test.Name))
                return true;
        }
        return false;
    }

    private static void ReplaceQuestlines(List<QuestlinesCompletionRules> rules)
    {
        string[] open = [.. Quests.QuestLines.Where(static line => line.Value is { Completed: false }).Select(static line => line.Key)];
        var applying = rules.FindAll(static rule =>
            rule.OldNames.Any(Quests.QuestLines.ContainsKey) && (rule.AbTests.Length == 0 || IsInTest(rule.AbTests)));
        foreach (var rule in applying)
        {
            foreach (string questline in rule.OldNames)
                Quests.ResetQuestline(questline);
            if (rule.OldNames.Intersect(open).Any())
                GoOnWith(rule);
            else
                Quests.ForceCompleteQuestLine(rule.NewName);
        }
    }

    /// <summary>The player was in the middle of an old questline.</summary>
    private static void GoOnWith(QuestlinesCompletionRules rule)
    {
        var record = Quests.GetQuestLineToken(rule.NewName);
        (record.Expired, record.Completed) = (false, false);
        Quests.SaveQuestLine(rule.NewName, record);
        Player.CurrentHouseName = rule.NewName.Replace(JConfigGlobalQuestLine.CONFIG_PATH, "");
        if (rule.Message is { } message)
            SaveFacade.MiscInfo.Gifts.Add(new RewardServerMessageToken(message.Header, message.Description, message.Image, message.Rewards));
        ResetM3LevelsTo(rule.StartM3Level);
    }

    private static void CloseTests(List<string> closed)
    {
        (SaveFacade.MiscInfo.Develop.ABBehaviour, SaveFacade.MiscInfo.Develop.ABSelected) = (ABTestsBehaviour.Default, null);
        foreach (var test in SaveFacade.AbTests.GetTestsByIdDescending().Where(test => closed.Contains(test.Name)).ToList())
            new RemoveAbTestCommand(test).Execute();
    }
}
