namespace Match3.Infrastructure;

/// <summary>The objects that take several levels in a row, and the one whose level is being played.</summary>
public sealed class MultitaskSessions : Singleton<MultitaskSessions>, ILevelStages
{
    private readonly List<MultitaskSession> _sessions = [];

    public LocationObject? CurrentTarget { get; private set; }

    public MultitaskSession? CurrentSession => GetSession(CurrentTarget);

    /// <summary>Asked before the won stage counts.</summary>
    public bool CurrentTaskHasUncompletedStages => CurrentSession is { } session && session.Stage + 1 < session.TotalStages;

    /// <summary>Null when the object takes no levels now.</summary>
    public MultitaskSession? GetSession(LocationObject? obj)
    {
        if (TryFindSession(obj) is { } known)
        {
            known.TryFindTask();
            return known;
        }
        var started = TryStartSession(obj);
        started?.SetupStages(SaveFacade.Quests.GetMultitaskSession(MultitaskSession.GetActiveSessionId(obj)));
        return started;
    }

    /// <summary>Of the object that the task points at.</summary>
    public MultitaskSession? GetSession(IStageTask task) => GetSession(task.Target);

    /// <summary>For tasks whose object is not here.</summary>
    public static MultitaskSession? GetSessionFromSave(string quest, int task) =>
        SaveFacade.Quests.GetMultitaskSession(quest, $"{task}") is { } saved ? new MultitaskSession(saved) : null;

    public int GetStage(LocationObject obj) => GetSession(obj)?.Stage ?? 0;

    public void SetActiveTarget(LocationObject? obj) => CurrentTarget = TryFindSession(obj) is null ? null : obj;

    public MultitaskSession? TryFindSession(LocationObject? obj)
    {
        if (obj is null)
            return null;
        string? state = MultitaskSession.GetActiveStagedStateName(obj);
        return _sessions.Find(session => session.TargetObject == obj && session.TargetObjectState == state);
    }

    public MultitaskSession? TryStartSession(LocationObject? obj)
    {
        if (obj is null || MultitaskSession.GetActiveStagedStateName(obj) is null)
            return null;
        // Those of places that are gone.
        _sessions.RemoveAll(static old => old.TargetObject is { IsDestroyed: true });
        var session = new MultitaskSession(obj);
        _sessions.Add(session);
        return session;
    }

    /// <summary>The quest is over.</summary>
    public void ClearSessions(string quest)
    {
        _sessions.RemoveAll(session => session.Quest == quest);
        SetActiveTarget(CurrentTarget);
    }

    /// <summary>The object has got all its levels. Where no quest has asked for them, they count from the beginning should it want some again.</summary>
    public void Complete(MultitaskSession session)
    {
        if (session.Task is not null || MultitaskSession.GetActiveSessionId(session.TargetObject) is not { } identifier)
            return;
        _sessions.Remove(session);
        SaveFacade.Quests.RemoveMultitaskSession(identifier);
    }

    /// <summary>As if the player had tapped the object again.</summary>
    public bool StartNextStage()
    {
        if (CurrentTarget is not { IsDestroyed: false } target || target.Config?.GetStateToken(target.StateName).Click?.State is not { Length: > 0 } next)
            return false;
        target.ChangeState(next);
        return true;
    }

    public void FailCurrentScript() => CurrentTarget?.State.FailScript();
}
