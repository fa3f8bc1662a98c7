/*
 * Tells how far a questline, a quest or a task has come, for the operations derived from it. A
 * name that is missing or finds nothing counts as NotStarted. QuestsProvider is asked anew on each
 * call, so no progress is kept here.
 */
using System.Text;

namespace GameCore.Scripting;

/// <summary>An operation on a questline, a quest or one of its tasks.</summary>
public abstract class AbstractQuestOperation : Operation
{
    public enum State
    {
        NotStarted = 0,
        Running = 1,
        Complete = 2,
    }

    [JsonProperty]
    public bool Restarted { get; private set; }

    [JsonProperty]
    public bool Failed { get; private set; }

    [JsonProperty]
    public int? TaskId { get; private set; }

    protected ICachedQuestLine? QuestLine => NameText is null ? null : QuestsProvider.GetCachedQuestLine(NameText);

    protected State GetLineState() => QuestLine switch
    {
        null => State.NotStarted,
        { Completed: true } => State.Complete,
        _ => State.Running,
    };

    protected State GetStateForExactName()
    {
        var state = GetLineState();
        // A questline goes before a quest of the same name; a quest that is found is never
        // NotStarted.
        if (state != State.NotStarted || NameText is null || QuestsProvider.GetCachedQuest(NameText) is not { } quest)
            return state;
        return quest.Completed ? State.Complete : GetStateTask(quest);
    }

    protected State GetStateTask(ICachedQuest quest) => IsTaskComplete(quest) ? State.Complete : State.Running;

    /// <summary>
    /// No TaskId, or a task that the quest lacks, gives false.
    /// </summary>
    protected bool IsTaskComplete(ICachedQuest quest) => TaskId is { } id && quest.GetTask(id) is { Completed: true };

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendFlag(nameof(Restarted), Restarted, flags)
        .AppendFlag(nameof(Failed), Failed, flags)
        .AppendProperty(nameof(TaskId), TaskId, flags)
        .ToString();
}
