/*
 * Walks the quest and questline configs and works out which clusters and questlines must come
 * before which. DetermineLocationsOrder maps locations to clusters, lets ParseQuestsConfig and
 * ConnectFollowingQuestlines fill the relation maps, and then visits questlines outward from those
 * available at the start. Whenever a visit completes the set of questlines that open a cluster, it
 * goes back through earlier questlines to find the clusters before it. The steps pass their
 * results through the private maps, so their order matters. DetermineMonetizationQuests uses only
 * the map from quest to questline.
 */
using Events;
using Kernova.Bundles;
using Kernova.Configs;
using Kernova.Extensions;
using Kernova.Logger;
using Mirel.Config;
using Mirel.Economy;
using Mirel.Quests;
using Mirel.Travel;

namespace Gallery;

/// <summary>
/// Finds out from the records of quests and questlines how they and the clusters of content depend on one another. What it finds are the
/// records that the game reads for that. Each crawler is for one look.
/// </summary>
public sealed class ConfigsCrawler
{
    private const string LOCATION_PATH_0 = "location/{0}";

    private readonly Dictionary<string, List<string>> _previousClustersForCluster = [];
    private readonly Dictionary<string, List<string>> _openingQuestlinesForCluster = [];
    /// <summary>
    /// Mirror of _nextQuestlinesForQuestline: FindPreviousQuestlinesFor writes both together, so a
    /// questline found as a next one has an entry here and can be read by index.
    /// </summary>
    private readonly Dictionary<string, List<string>> _previousQuestlinesForQuestline = [];
    /// <summary>
    /// Also serves as the list of quests reached, because a quest is entered here before its config
    /// is looked up. If two questlines reach the same quest, the later one stays.
    /// </summary>
    private readonly Dictionary<string, string> _questlineForQuest = [];
    private readonly Dictionary<string, List<string>> _nextQuestlinesForQuestline = [];
    private readonly Dictionary<string, List<string>> _clustersThatOpenForQuestline = [];
    private readonly List<string> _visitedClusters = [];
    private readonly HashSet<string> _visitedQuestlines = [];
    private Dictionary<string, string> _clusterForLocation = [];
    private List<string> _clustersAvailableFromStart = [];
    private List<string> _questlinesAvailableFromStart = [];

    private JConfigGlobalQuestsInfo Quests { get; } = ConfigManager.GetConfigOrDefault<JConfigGlobalQuestsInfo>(JConfigGlobalQuestsInfo.CONFIG_NAME);

    private List<TokenQuestLine> AllLines => [.. Quests.MainLines, .. Quests.SideLines, .. Quests.SpecialLines];

    public JConfigClustersQuestlines DetermineLocationsOrder()
    {
        // Must be filled before the quests are parsed, as waypoints are resolved through it. A
        // location listed in several packs belongs to the last of them; without the grouping
        // ToDictionary would throw on the repeated key.
        _clusterForLocation = ClustersInfo.Packs
            .SelectMany(static pack => pack.Value.Select(location => (Location: string.Format(LOCATION_PATH_0, location), Cluster: pack.Key)))
            .GroupBy(static place => place.Location).ToDictionary(static places => places.Key, static places => places.Last().Cluster);
        ParseQuestsConfig();
        ConnectFollowingQuestlines();
        string start = StartSettingsConfig.Instance.InitLocation!;
        // With an unknown start location the crawl still goes on, only with no cluster counted as
        // available from the start.
        if (_clusterForLocation.GetValueOrDefault(start) is { } first)
            _clustersAvailableFromStart = [first];
        else
            Log.Error($"Location {start} does not exist in any cluster, clusters: {_clusterForLocation.ToDebugString()}");

        _visitedClusters.AddRange(_clustersAvailableFromStart);
        // All starting questlines are marked before the first is processed, so one that waits for
        // two of them is reached from whichever comes first.
        _visitedQuestlines.UnionWith(_questlinesAvailableFromStart);
        _questlinesAvailableFromStart.ForEach(ProcessQuestlineDependencies);
        // The result holds the crawler's own dictionaries, not copies.
        return new JConfigClustersQuestlines
        {
            PreviousClustersForCluster = _previousClustersForCluster,
            OpeningQuestlinesForCluster = _openingQuestlinesForCluster,
            PreviousQuestlinesForQuestline = _previousQuestlinesForQuestline,
        };
    }

    public JConfigMonetizationQuests DetermineMonetizationQuests()
    {
        return new JConfigMonetizationQuests { MainLines = Find(Quests.MainLines), SideLines = Find(Quests.SideLines) };

        List<string> Find(List<TokenQuestLine> lines)
        {
            // Cleared for each group, so that quests of the main lines don't turn up among those
            // of the side lines.
            _questlineForQuest.Clear();
            SetQuestLinesForQuestsIn(lines);
            // A quest without a config is in the map too; the null check leaves it out.
            return [.. _questlineForQuest.Keys.Where(static quest => ConfigManager.GetConfig<JConfigQuest>(quest)?.IsMonetization == true)];
        }
    }

    private void ParseQuestsConfig()
    {
        // Comes first because activation events name quests, and GetQuestline turns them into
        // questlines through this map.
        SetQuestLinesForQuestsIn(AllLines);
        // Main lines are left out here; ConnectFollowingQuestlines finds what they open. A line
        // without a config counts as having no waypoints, and its absence was logged in the step
        // before.
        foreach (var line in Quests.SideLines.Concat(Quests.SpecialLines))
            AddWaypointOpeningQuestlines(ConfigManager.GetConfig<JConfigGlobalQuestLine>(line.Item)?.Waypoints ?? [], line.Item);
        AllLines.ForEach(FindPreviousQuestlinesFor);
        // The configured first questline heads the list even if it has activation events. Lines
        // that wait for no event join it, without repeating it.
        _questlinesAvailableFromStart = [StartSettingsConfig.Instance.InitQuestLine!];
        foreach (var line in AllLines.Where(static line => line.ActivationEventsList.Count == 0))
            _questlinesAvailableFromStart.AddIfNewAndNotNull(line.Item);
    }

    private void SetQuestLinesForQuestsIn(List<TokenQuestLine> lines)
    {
        foreach (var line in lines)
        {
            if (ConfigManager.GetConfig<JConfigGlobalQuestLine>(line.Item) is { } config)
                SetQuestLineForQuests(line.Item, config.BornList, []);
            else
                Log.Error("Questline Config not found: " + line.Item);
        }
    }

    /// <param name="ancestors">Quests that lead here; those that lead back to one of them are not followed.</param>
    private void SetQuestLineForQuests(string questline, List<string>? quests, HashSet<string> ancestors)
    {
        foreach (string quest in quests ?? [])
        {
            // Set before the checks, so quests with a missing config or in a loop still get their
            // questline.
            _questlineForQuest[quest] = questline;
            if (ConfigManager.GetConfig<JConfigQuest>(quest) is not { } config)
            {
                Log.Error($"quest {quest} is null born list. Either file is absent or quest format is wrong.");
            }
            else if (!ancestors.Add(quest))
            {
                Log.Error(this, "Quest", quest, "has itself in it's BornList, skipping infinite loop");
            }
            else
            {
                SetQuestLineForQuests(questline, config.BornList, ancestors);
                // Only the path down to the current quest is kept. If A bears B and C, and both
                // bear D, D is walked twice and no loop is reported; if A bears B and B bears A,
                // the second A is found among the ancestors and the walk stops there.
                ancestors.Remove(quest);
            }
        }
    }

    private void AddWaypointOpeningQuestlines(List<TokenQuestLineWaypoint> waypoints, string questline)
    {
        foreach (var waypoint in waypoints)
        {
            if (_clusterForLocation.GetValueOrDefault(waypoint.Location ?? "") is not { } cluster)
            {
                Log.Error(this, "Location", waypoint.Location ?? "", "not found in clusterForLocation for waypoint in", questline, "\n", _clusterForLocation.ToDebugString());
                continue;
            }
            // Each questline named in the waypoint's activation events opens the cluster in which
            // the waypoint lies.
            foreach (string opening in GetQuestlinesFromEvents(waypoint.ActivationEventsList))
                Open(cluster, opening);
        }
    }

    private void FindPreviousQuestlinesFor(TokenQuestLine line)
    {
        // A line may be activated by its own quests. Counted as its own predecessor, it would wait
        // for itself and never be visited.
        foreach (string previous in GetQuestlinesFromEvents(line.ActivationEventsList).Where(previous => previous != line.Item))
        {
            _previousQuestlinesForQuestline.AddIfNewAndNotNull(line.Item, previous);
            _nextQuestlinesForQuestline.AddIfNewAndNotNull(previous, line.Item);
        }
    }

    private List<string> GetQuestlinesFromEvents(List<TokenEvent> events)
    {
        var questlines = new List<string>();
        foreach (var evt in events)
            evt.AddListeners(leaf => questlines.AddIfNewAndNotNull(GetQuestline(leaf)));
        // Holds each questline once, however many leaf events lead to it; events that give null
        // add nothing.
        return questlines;
    }

    private string? GetQuestline(TokenActivationEvent evt)
    {
        // Event names are matched without regard to case. An unknown name is passed over without a
        // log entry.
        if (!Enum.TryParse<EventEnum>(evt.Event, ignoreCase: true, out var kind))
            return null;
        switch (kind)
        {
            case EventEnum.QuestComplete or EventEnum.QuestActive or EventEnum.TaskComplete:
                string? questline = _questlineForQuest.GetValueOrDefault(evt.Item ?? "");
                // Only a completed quest without a questline is reported; for an active quest or a
                // completed task the result is null without a message.
                if (questline is null && kind == EventEnum.QuestComplete)
                    Log.Error(this, "Quest", evt.Item ?? "", "without a questline found in activation events");
                return questline;
            case EventEnum.QuestLineActive or EventEnum.QuestLineComplete or EventEnum.QuestLineExpiredCanProlong or EventEnum.QuestLineExpiredForever:
                return evt.Item;
            default:
                return null;
        }
    }

    /// <summary>A main questline opens the content of the one that follows it.</summary>
    private void ConnectFollowingQuestlines()
    {
        foreach (var line in Quests.MainLines.Where(static line => line.NextQuestline.IsFilled()))
        {
            var places = JConfigContentMap.Instance
                .GetLocationsForQuestline(line.NextQuestline!)
                .Select(static place => string.Format(LOCATION_PATH_0, place));
            // Takes the first location of the next questline that lies in a known cluster, so a
            // main line opens at most one cluster here. If A is followed by B, and B has a place
            // in no cluster and then one in C, A opens C.
            if (places.Select(place => _clusterForLocation.GetValueOrDefault(place)).FirstOrDefault(static cluster => cluster is not null) is { } cluster)
                Open(cluster, line.Item);
        }
    }

    private void Open(string cluster, string questline)
    {
        // Both directions are written together; FindPreviousClusterFor takes a cluster from the
        // second map and reads the first by index.
        _openingQuestlinesForCluster.AddIfNewAndNotNull(cluster, questline);
        _clustersThatOpenForQuestline.AddIfNewAndNotNull(questline, cluster);
    }

    /// <summary>A questline's turn comes when all before it had theirs.</summary>
    private void ProcessQuestlineDependencies(string questline)
    {
        foreach (string next in _nextQuestlinesForQuestline.GetValueOrDefault(questline) ?? [])
        {
            // A questline with several predecessors is skipped until the last of them is visited.
            // If C needs A and B, the call for A passes over it and the call for B visits it.
            if (_visitedQuestlines.Contains(next) || !_previousQuestlinesForQuestline[next].TrueForAll(_visitedQuestlines.Contains))
                continue;
            // Marked before the recursion, so that questlines that lead back to each other end it.
            _visitedQuestlines.Add(next);
            VisitNewUnlockedClusters(next);
            ProcessQuestlineDependencies(next);
        }
    }

    private void VisitNewUnlockedClusters(string questline)
    {
        foreach (var (cluster, opening) in _openingQuestlinesForCluster)
        {
            // Looks only at clusters that this questline helps to open, and only when the others
            // that open them were visited too. Starting questlines never come through here, so a
            // cluster opened by them alone gets no entry.
            if (_visitedClusters.Contains(cluster) || !opening.Contains(questline) || !opening.TrueForAll(_visitedQuestlines.Contains))
                continue;
            var previous = new List<string>();
            // Shared by all questlines that open this cluster, so a common predecessor is traced
            // once.
            var seen = new HashSet<string>();
            opening.ForEach(one => FindPreviousClusterFor(cluster, one, previous, seen));
            _previousClustersForCluster[cluster] = previous;
            _visitedClusters.Add(cluster);
        }
    }

    /// <summary>Goes back over questlines that open nothing.</summary>
    private void FindPreviousClusterFor(string cluster, string questline, List<string> found, HashSet<string> seen)
    {
        // The way back ends at questlines available from the start and at those already traced.
        if (_questlinesAvailableFromStart.Contains(questline) || !seen.Add(questline))
            return;
        foreach (string previous in _previousQuestlinesForQuestline.GetValueOrDefault(questline) ?? [])
        {
            if (_clustersThatOpenForQuestline.GetValueOrDefault(previous) is not { } opened)
            {
                // Nothing opens with this predecessor, so the search goes one questline further
                // back. If Q3 opens C3 and follows Q2, which opens nothing and follows Q1, which
                // opens C2, then C2 comes before C3.
                FindPreviousClusterFor(cluster, previous, found, seen);
                continue;
            }
            foreach (string before in opened.Where(before => before != cluster))
            {
                // A cluster counts as earlier only if it was there from the start or if all
                // questlines that open it were visited by now. The result therefore depends on the
                // order of visits.
                if (_clustersAvailableFromStart.Contains(before) || _openingQuestlinesForCluster[before].TrueForAll(_visitedQuestlines.Contains))
                    found.AddIfNewAndNotNull(before);
            }
        }
    }
}
