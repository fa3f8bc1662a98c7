using Bundles;
using Mirel.Content;
using Mirel.Persistence;
using Mirel.Quests;
using Mirel.Travel;

namespace Delivery;

public class PlayerCourseTests
{
    private const string Map = """
        { "locationsPacks": { "quest_lines/old": ["mill", "pond", "forest"], "quest_lines/now": ["forest"], "quest_lines/daily": ["edge"] } }
        """;

    [Fact]
    public void Places_go_with_the_last_questline_that_needs_them()
    {
        using var island = new Island();
        island.Sources.Write("configs/content_map.json", Map);
        island.Ship();
        island.Start();
        Mirel.Config.JConfigContentMap.Reset();
        var course = new Course { ["quest_lines/old"] = Questline(), ["quest_lines/now"] = Questline(), ["quest_lines/daily"] = Questline(QuestLineTypeEnum.DailyQuestLine) };
        foreach (string place in (string[])["mill", "forest", "edge"])
        {
            island.Visit(place);
            SaveFacade.Locations.GetOrCreateLocation("location/" + place);
        }
        SaveFacade.Quests.ForceCompleteQuestLine("quest_lines/old");
        SaveFacade.Quests.ForceCompleteQuestLine("quest_lines/daily");
        Assert.Empty(RemoveUnnecessaryLocationsCommand.GetLocationsToDelete());

        TravelNeighbours.Course = course;
        island.Run(new RemoveUnnecessaryLocationsCommand("location/mill"));
        Assert.True(File.Exists(Island.At("locationsBundles/mill")));
        island.Run(new RemoveUnnecessaryLocationsCommand("location/forest"));

        Assert.Equal(["edge", "forest"], Directory.GetFiles(Island.At("locationsBundles")).Select(Path.GetFileName).Order());
        Assert.Equal(["forest", "forest-edge"], Directory.GetFiles(Island.At("clusterBundles")).Select(static file => Path.GetFileName(file)[..Path.GetFileName(file).LastIndexOf('-')]).Order());
        Assert.False(SaveFacade.Locations.IsContains("location/mill"));
        Assert.True(SaveFacade.Locations.IsContains("location/forest"));
    }

    [Fact]
    public void Packs_of_begun_questlines_are_fetched_ahead()
    {
        using var island = new Island();
        island.Sources.Write("configs/questlines_for_clusters.json", """
            {
              "openingQuestlinesForCluster": { "mill": ["quest_lines/begun"], "forest": ["quest_lines/next", "quest_lines/circle"], "forest-edge": ["quest_lines/hidden"], "builtInScenes": [] },
              "previousQuestlinesForQuestline": { "quest_lines/next": ["quest_lines/begun"], "quest_lines/circle": ["quest_lines/circle"] }
            }
            """);
        foreach (string name in (string[])["begun", "next", "circle", "hidden"])
            island.Sources.Write($"configs/quest_lines/{name}.json", "{}");
        island.Ship();
        island.Start();
        var hidden = Questline(QuestLineTypeEnum.SideQuestLine, QuestLineStateEnum.Locked);
        TravelNeighbours.Course = new Course
        {
            ["quest_lines/begun"] = Questline(),
            ["quest_lines/next"] = Questline(),
            ["quest_lines/circle"] = Questline(),
            ["quest_lines/hidden"] = hidden,
        };
        SaveFacade.Quests.SaveQuestLine("quest_lines/begun", new TokenCachedQuestLine());
        SaveFacade.Quests.SaveQuestLine("quest_lines/hidden", new TokenCachedQuestLine());
        ClustersLoadingManager.Instance.Init();
        string[] Fetched() => Directory.Exists(Island.At("clusterBundles")) ? [.. Directory.GetFiles(Island.At("clusterBundles"), "*").Where(static file => !file.EndsWith(".part"))] : [];

        ClustersLoadingManager.Instance.StartLoadingNearClusters();
        island.StepUntil(() => Fetched().Length > 0);
        Assert.StartsWith("mill-", Path.GetFileName(Assert.Single(Fetched())));

        hidden.Settings.IsReadyForRelease = true;
        ClustersLoadingManager.Instance.StartLoadingNearClusters();
        island.StepUntil(() => Fetched().Length > 1);
        Assert.Equal("as shipped", island.Start(online: false).Visit("mill"));
        Assert.DoesNotContain(island.Server.Requests, static line => line.Contains("/forest-4") || line.Contains("builtIn"));
    }

    private static QuestlineCourse Questline(QuestLineTypeEnum type = QuestLineTypeEnum.MainQuestLine, QuestLineStateEnum state = QuestLineStateEnum.Active) =>
        new(type, state, new TokenQuestLine(), IsVisible: true);

    private sealed class Course : Dictionary<string, QuestlineCourse>, IPlayerCourse
    {
        public bool HasQuestlines => true;

        public QuestlineCourse? FindQuestline(string questline) => this.GetValueOrDefault(questline);
    }
}
