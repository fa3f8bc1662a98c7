/*
 * Simulates many runs of the game's main quests and checks them for double completion and wrong
 * payment. Show prepares a folder for the page, seeds the random order and prints the verdict of
 * Play. Each run in Play is a new QuestRun that satisfies random events of open tasks and then
 * ends with or without a save. Once the main questlines are complete, FindWrongPayment compares
 * the rewards with the inventory.
 */
using System.Globalization;
using Mirel.Persistence;
using Mirel.Quests;

namespace Gallery;

/// <summary>
/// Plays all quests of the game without its places, in random order and with restarts, and prints how they stand:
/// <c>dotnet run --project tests/Gallery -- quests 7</c> (the seed of the order).
/// </summary>
public static class QuestsPage
{
    public static void Show(string[] args)
    {
        PageFolder.Use("quests");
        // Without an argument the seed is 1. The same seed gives the same choices, so a failure
        // can be repeated.
        var luck = new Random(args is [var seed, ..] ? int.Parse(seed, CultureInfo.InvariantCulture) : 1);
        Console.WriteLine(Play(luck, Console.WriteLine) ?? "Each quest was completed once and paid once.");
        PageFolder.Clear();
    }

    /// <summary>Runs end at any moment, one in four of them without a save.</summary>
    /// <returns>What went wrong; null when nothing did.</returns>
    public static string? Play(Random luck, Action<string> tell)
    {
        var completed = new List<string>();
        // At most 499 runs; if the main lines aren't complete by then, the result is an error
        // text.
        for (int run = 1; run < 500; run++)
        {
            using var game = new QuestRun();
            // With no main questline active, nothing would give tasks, so the events that activate
            // the first locked one are satisfied.
            if (QuestRun.Manager.GetActiveQuestLineCount(QuestLineTypeEnum.MainQuestLine) == 0)
                QuestRun.Manager.GetQuestLines(QuestLineStateEnum.Locked, QuestLineTypeEnum.MainQuestLine)[0].QuestLineSettings.ActivationEventsList
                    .ForEach(game.Satisfy);
            // Takes 1 to 29 steps, or fewer if the tasks run out. Each picks an open task and then
            // one of its events.
            for (int step = luck.Next(1, 30); step > 0 && QuestRun.OpenTasks.Any(); step--)
                game.Satisfy(Pick([.. Pick([.. QuestRun.OpenTasks]).Config.EventList]));
            // What was completed in an unsaved run isn't counted, as later runs may rightly
            // complete it again.
            if (luck.Next(4) == 0)
                continue;
            SaveFacade.Instance.Save();
            foreach (string quest in game.Completed)
                tell($"run {run}: {quest} is complete");
            // Only quests of main questlines are checked for repeats and payment.
            completed.AddRange(game.Completed
                .Where(static quest => QuestRun.Manager.GetQuestLines(QuestLineTypeEnum.MainQuestLine).Exists(line => line.ContainsQuest(quest))));
            if (completed.Distinct().Count() < completed.Count)
                return "A quest was completed twice: " + string.Join(", ", completed);
            if (QuestRun.Manager.GetQuestLines(QuestLineTypeEnum.MainQuestLine).TrueForAll(static line => line.CurrentState == QuestLineStateEnum.Complete))
                return FindWrongPayment(completed);
        }
        return "The quests never end. Complete: " + string.Join(", ", completed);

        T Pick<T>(T[] items) => items[luck.Next(items.Length)];
    }

    private static string? FindWrongPayment(List<string> completed)
    {
        // Only rewards under craft_items/ are checked.
        var rewards = completed.SelectMany(static quest => JConfigQuest.Find(quest)!.RewardList)
            .Where(static reward => reward.Item!.StartsWith("craft_items/", StringComparison.Ordinal));
        // If two quests give 2 and 3 of an item, the inventory must hold exactly 5, so anything
        // there beforehand would count as wrong. Without a mismatch the aggregate stays at its
        // null seed, which Play passes on as success.
        return rewards.GroupBy(static reward => reward.Item, static reward => reward.Value)
            .Where(static paid => SaveFacade.Inventory.CountItem(paid.Key) != paid.Sum())
            .Select(static paid => $"{paid.Key}: {paid.Sum()} were won, {SaveFacade.Inventory.CountItem(paid.Key)} are there.")
            .Aggregate((string?)null, static (all, next) => all + "\n" + next);
    }
}
