/*
 * Judges conditions on quests, questlines and the results of the day from the save, without
 * reading the signal. A quest is looked for in the saved questlines first; if none has it, the
 * configs tell which questline it belongs to, and that one's saved state decides. The configs also
 * tell whether an expired questline can be prolonged.
 */
using System.Globalization;

namespace Events;

/// <summary>Quests and their tasks. The item is the quest; for a task, the value is its id.</summary>
public sealed class QuestChangeEventStrategy : IChangeActivationEventStrategy
{
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt)
    {
        if (!evt.Item.IsFilled())
        {
            Log.Error("ActivationEvent error: needs not empty <color=red>\"item\"</color> for event (have you forgot to change location => item?)\n" + evt);
            return false;
        }
        // The first saved questline that has the quest decides; the rest aren't asked.
        foreach (var questline in SaveFacade.Quests.GetQuestLines())
        {
            if (questline.GetQuest(evt.Item) is { } quest)
                return evt.MeetIf(Holds(evt, questline, quest));
        }
        // For a quest that isn't in the save only the two completion events can hold; start and
        // active answer false.
        return evt.MeetIf(evt.Event is nameof(EventEnum.QuestComplete) or nameof(EventEnum.TaskComplete) && IsOfCompletedQuestline(evt.Item));
    }

    private static bool Holds(TokenActivationEvent evt, TokenCachedQuestLine questline, TokenCachedQuest quest)
    {
        // A completed questline makes its quests count as over, even one whose own flag isn't set.
        bool isOver = quest.Completed || questline.Completed;
        // Tasks are keyed by number as text, so value 3 looks up "3". A task that isn't found
        // counts as active while the quest runs. TaskComplete compares ids instead, and takes the
        // quest's own end only when there are no tasks at all.
        return evt.Event switch
        {
            nameof(EventEnum.QuestStart) => true,
            nameof(EventEnum.QuestComplete) => isOver,
            nameof(EventEnum.QuestActive) => !isOver,
            nameof(EventEnum.TaskActive) => !isOver && quest.Tasks?.GetValueOrDefault(evt.Value.ToString(CultureInfo.InvariantCulture))?.Completed != true,
            nameof(EventEnum.TaskComplete) => quest.Tasks?.Values.Any(task => task.Completed && task.Id == evt.Value) ?? isOver,
            _ => false,
        };
    }

    /// <summary>The quests of a completed questline may have been cleared from the save.</summary>
    private static bool IsOfCompletedQuestline(string quest)
    {
        // Knowing the questline isn't enough: it must also be in the save and completed.
        if (EventNeighbours.Questlines.FindQuestlineOf(quest) is { } questline)
            return SaveFacade.Quests.GetQuestLine(questline)?.Completed == true;
        Log.Debug("Not found questline for", quest);
        return false;
    }
}

/// <summary>The item is the config path of the questline.</summary>
public sealed class QuestLineChangeEventStrategy : IChangeActivationEventStrategy
{
    /// <summary>
    /// A questline that the save doesn't know answers false and leaves the leaf untouched.
    /// </summary>
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt) =>
        evt.Item.IsFilled() && SaveFacade.Quests.GetQuestLine(evt.Item) is { } questline && evt.MeetIf(evt.Event switch
        {
            nameof(EventEnum.QuestLineActive) => !questline.Completed && !questline.Expired,
            nameof(EventEnum.QuestLineComplete) => questline.Completed,
            nameof(EventEnum.QuestLineExpiredCanProlong) => questline.Expired && CanBeProlonged(evt) == true,
            nameof(EventEnum.QuestLineExpiredForever) => questline.Expired && CanBeProlonged(evt) == false,
            _ => false,
        });

    /// <summary>
    /// Null means that the config is missing. It equals neither true nor false, so then neither of
    /// the two expiry events holds.
    /// </summary>
    private static bool? CanBeProlonged(TokenActivationEvent evt)
    {
        bool? canBeProlonged = EventNeighbours.Questlines.CanBeProlonged(evt.Item!);
        if (canBeProlonged is null)
            BugTrack.NotifyError(BugData.Get(typeof(QuestLineChangeEventStrategy)).Add($"Questline config {evt.Item} not found for event {evt}"));
        return canBeProlonged;
    }
}

/// <summary>Levels won today with at least so many moves left as the item says.</summary>
public sealed class M3LevelsCompletedWithTurnsLeftStrategy : IChangeActivationEventStrategy
{
    /// <summary>
    /// Asked for when the item isn't a number. The 0 that a failed parse leaves would let wins with
    /// no moves left count.
    /// </summary>
    private const int Unreachable = 100500;

    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt)
    {
        int moves = int.TryParse(evt.Item, CultureInfo.InvariantCulture, out int number) ? number : Unreachable;
        // Holds only when SetValue gives 0, so a partial count answers false, unlike the stock of
        // a resource.
        return evt.SetValue(SaveFacade.DailyQuests.GetLevelsWithMovesLeft(moves).Count) == 0;
    }
}

public sealed class DailyScoreStrategy : IChangeActivationEventStrategy
{
    /// <summary>
    /// Passes the day's whole score, not the last gain, so checking twice doesn't count it twice.
    /// </summary>
    public bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt) => evt.SetValue(SaveFacade.DailyQuests.DailyScore) == 0;
}
