namespace GameCore.Scripting.Conditions;

/// <summary>The questline, quest or task has been started and is not complete.</summary>
public sealed class RunningCondition : AbstractQuestOperation, ICondition
{
    protected override bool Holds()
    {
        if (NameText is not { } name)
            return false;
        if (!IsPrefix)
            return !(Restarted && QuestLine is { Restarted: false }) && GetStateForExactName() == State.Running;
        foreach (var quest in QuestsProvider.GetCachedQuestsStartWith(name))
        {
            if (!quest.Completed && !IsTaskComplete(quest))
                return true;
        }
        foreach (var line in QuestsProvider.GetCachedQuestLineStartWith(name))
        {
            if (Restarted && !line.Restarted)
                return false;
            if (!line.Completed)
                return true;
        }
        return false;
    }
}

/// <summary>The questline, quest or task is complete, or the level won.</summary>
public sealed class AfterCondition : AbstractQuestOperation, ICondition
{
    protected override bool Holds()
    {
        if (NameText is not { } name)
            return false;
        if (ScriptingProviders.Match3Provider.IsM3Level(name))
            return ScriptingProviders.Match3Provider.IsLevelWon(name);
        if (!IsPrefix)
            return (Failed || Restarted) && QuestLine is { } line ? IsOver(line) : GetStateForExactName() == State.Complete;
        foreach (var quest in QuestsProvider.GetCachedQuestsStartWith(name))
        {
            if (quest.Completed || IsTaskComplete(quest))
                return true;
        }
        foreach (var questline in QuestsProvider.GetCachedQuestLineStartWith(name))
        {
            if (IsOver(questline))
                return true;
        }
        return false;
    }

    private bool IsOver(ICachedQuestLine line) => Failed ? line.Expired : Restarted ? line.Restarted : line.Completed;
}

/// <summary>The questline or quest has never been started, or the level is lost.</summary>
public sealed class BeforeCondition : AbstractQuestOperation, ICondition
{
    protected override bool Holds()
    {
        if (NameText is not { } name)
            return true;
        if (ScriptingProviders.Match3Provider.IsM3Level(name))
            return ScriptingProviders.Match3Provider.IsLevelLose(name);
        return IsPrefix
            ? QuestsProvider.GetCachedQuestsStartWith(name).Count == 0 && QuestsProvider.GetCachedQuestLineStartWith(name).Count == 0
            : GetStateForExactName() == State.NotStarted;
    }
}
