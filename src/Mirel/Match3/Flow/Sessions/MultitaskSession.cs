using System.Globalization;
using Mirel.Location.Config;

namespace Match3.Infrastructure;

/// <summary>How far an object is that takes several levels in a row.</summary>
public interface IStagesData
{
    int TotalStages { get; }

    /// <summary>How many have been won.</summary>
    int Stage { get; }
}

/// <summary>How far one object is in one of its states, whether a quest asks for it yet or not.</summary>
public sealed class MultitaskSession : IStagesData
{
    private int _totalStages;
    private int _stage;
    private bool _isFinished;

    public MultitaskSession(LocationObject targetObject, IStagesData? saved = null)
    {
        (TargetObject, TargetObjectState) = (targetObject, GetActiveStagedStateName(targetObject));
        SetupStages(saved);
    }

    /// <summary>Only tells what the save has.</summary>
    public MultitaskSession(TokenCachedMultitaskSession saved) => SetupStages(saved);

    /// <summary>Null when the session only tells what the save has.</summary>
    public LocationObject? TargetObject { get; }

    public string? TargetObjectState { get; }

    public IStageTask? Task { get; private set; }

    /// <summary>The one that the task belongs to.</summary>
    public string? Quest { get; private set; }

    public int TotalStages
    {
        get
        {
            if (!_isFinished && TargetObject is not null)
                _totalStages = GetStagesCount();
            return _totalStages;
        }
        set => _totalStages = value;
    }

    public int Stage
    {
        get => _stage;
        set
        {
            _stage = value;
            SaveSession();
        }
    }

    private static IStageQuests Quests => LevelNeighbours.Quests;

    /// <summary>The state in which the object takes levels: its own, or the one that a tap leads to.</summary>
    public static string? GetActiveStagedStateName(LocationObject? obj)
    {
        if (obj?.Config is not { } config || !config.HasState(obj.StateName))
            return null;
        var state = config.GetStateToken(obj.StateName);
        if (state.Script is { Type: ModifierScriptType.M3Level, Stages: > 1 })
            return obj.StateName;
        return state.Click?.State is { } next && config.GetStateToken(next).Script is { Type: ModifierScriptType.M3Level } ? next : null;
    }

    public static string? GetActiveSessionId(LocationObject? obj) => GetActiveStagedStateName(obj) is { } state ? $"{obj!.Identifier}/{state}" : null;

    public void SetupStages(IStagesData? saved)
    {
        if (saved is not null)
            (_stage, _totalStages) = (saved.Stage, saved.TotalStages);
    }

    public int GetStagesCount() => TargetObject?.Config?.GetStateToken(TargetObjectState).Script?.Stages ?? 0;

    public void TryFindTask()
    {
        if (Task is null && TargetObject is { } target && Quests.FindOpenTask(target) is { } task)
            SetTask(task);
    }

    public void SetTask(IStageTask? task)
    {
        if (task is null)
        {
            BugTrack.NotifyError(BugData.Get(this).Add("Attempt to set null task to multitask session!"));
            return;
        }
        (Task, Quest) = (task, Quests.ActiveQuest);
        task.Completed += OnBoundTaskFinished;
        if (Stage > 0)
            SaveSession();
    }

    public void SaveSession() => SaveFacade.Quests.SaveMultitaskSession(new TokenCachedMultitaskSession
    {
        SessionIdentifier = GetActiveSessionId(TargetObject),
        Task = Quest is not null && Task?.Id is { } id ? $"{Quest}/{id}" : null,
        Stage = Stage,
        TotalStages = TotalStages,
    });

    public override string ToString() =>
        $"MultitaskSession'{{{Stage}/{TotalStages}; obj: {TargetObject?.Name}|{TargetObjectState}, task: {Task?.Id?.ToString(CultureInfo.InvariantCulture) ?? "null"}}}";

    private void OnBoundTaskFinished()
    {
        _isFinished = true;
        Task!.Completed -= OnBoundTaskFinished;
    }
}
