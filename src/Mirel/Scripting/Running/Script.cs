namespace GameCore.Scripting;

/// <summary>
/// The cases of a location. They wait in a queue, and one runs at a time: those that something has set off come first, the others
/// are looked at in turn.
/// </summary>
public sealed class Script<TCase, TOperation>
    where TCase : ScriptCase<TOperation>
    where TOperation : AbstractMultiOperation<TOperation>
{
    private static bool _isStarted;

    private readonly TargetedCasesContainer<TCase, TOperation> _targetedContainer = new();
    private readonly List<CaseRun> _casesForExecute = [];
    private readonly Action<bool> _handleEnd;
    private readonly Action _tryExecuteCases;
    private CaseRun _current;
    private CaseContext _currentContext = CaseContext.Empty;
    private CaseContext? _spareContext;
    private int _lastCaseIndex;
    private bool _isRunningQueue;

    public Script() => (_handleEnd, _tryExecuteCases) = (HandleEnd, TryExecuteCases);

    /// <summary>Those that have not left yet, in their order in the file.</summary>
    public List<TCase> Cases { get; } = [];

    public TCase? CurrentCase => _current.Case;

    public bool IsExecuting => CurrentCase is not null;

    /// <param name="path">Below the folder of scripts.</param>
    /// <returns>Null when there is no such script.</returns>
    public static Script<TCase, TOperation>? GetFromPath(string path) => FindText(path) is { } text ? Read(text) : null;

    /// <summary>The same on another thread.</summary>
    /// <inheritdoc cref="GetFromPath"/>
    public static Task<Script<TCase, TOperation>?> ReadAhead(string path) =>
        FindText(path) is { } text ? Task.Run<Script<TCase, TOperation>?>(() => Read(text)) : Task.FromResult<Script<TCase, TOperation>?>(null);

    /// <summary>A text that cannot be read is logged and adds nothing.</summary>
    public void AddCasesFrom(string text)
    {
        try
        {
            AppendCases(JsonCoder.Read<List<TCase>>(text) ?? []);
        }
        catch (Exception e)
        {
            Log.Exception(e, LogSegment.GD, "Cannot parse script! \n" + text);
        }
    }

    public void AppendCasesFrom(Script<TCase, TOperation> script) => AppendCases(script.Cases);

    public void AppendCases(IEnumerable<TCase> cases)
    {
        foreach (var one in cases)
        {
            Cases.Add(one);
            _targetedContainer.FillFromCase(one);
        }
    }

    /// <summary>Whoever the first case puts elsewhere stands there before anybody looks.</summary>
    public void SetScene()
    {
        var context = new CaseContext();
        Cases.Find(one => one.Condition?.Check(context) != false)?.SetScene(context);
    }

    /// <summary>The running case ends as well. What its instructions have begun goes on.</summary>
    public void Clear()
    {
        Cases.Clear();
        _targetedContainer.Clear();
        Stop();
        var ended = CurrentCase;
        _current = default;
        ended?.Terminate();
    }

    /// <summary>Nobody waits any more. The running case goes on.</summary>
    public void Stop()
    {
        _casesForExecute.Clear();
        _lastCaseIndex = 0;
    }

    public bool IsEndCases() => _lastCaseIndex >= Cases.Count;

    /// <summary>Every case, once.</summary>
    public void Execute()
    {
        foreach (var one in Cases)
            _casesForExecute.Add(new CaseRun(one));
        TryExecuteCases();
    }

    /// <summary>Takes the next cases into the queue, up to this many in all, and runs it.</summary>
    public void RunNextPortion(int size)
    {
        if (IsEndCases())
            _lastCaseIndex = 0;
        while (_casesForExecute.Count < size && !IsEndCases())
        {
            var next = Cases[_lastCaseIndex++];
            if (next != CurrentCase && FindQueued(next) < 0)
                _casesForExecute.Add(new CaseRun(next));
        }
        TryExecuteCases();
    }

    /// <summary>Looks at every case, from the first on.</summary>
    public void RunRound()
    {
        _lastCaseIndex = 0;
        RunNextPortion(int.MaxValue);
    }

    /// <summary>Cases wait for the use of this object, whether they apply now or not.</summary>
    public bool AwaitsUse(Scripts.Scripting.ILocationObject obj) => _targetedContainer.GetUseCasesByObj(obj).Count > 0;

    /// <summary>The player has used an object: its cases are all asked first, then those run that apply.</summary>
    public void ExecuteUse(Scripts.Scripting.ILocationObject obj, string? previousState)
    {
        var candidates = _targetedContainer.GetUseCasesByObj(obj);
        if (candidates.Count == 0)
            return;
        var round = new UseRound(this, candidates.Count, new CaseContext { ActiveObject = obj, NeedCheck = false });
        ExecuteCases(candidates, new CaseContext { ActiveObject = obj, StateBeforeUse = previousState, ChangedStateSuccess = true, NeedExecute = false }, round);
    }

    public void ExecuteEvent(string eventName, string? item)
    {
        if (_targetedContainer.GetEventCasesByEvent(eventName, item) is { Count: > 0 } cases)
            ExecuteCases(cases, new CaseContext { EventName = eventName, EventItem = item });
    }

    /// <summary>The avatar has come to another cell.</summary>
    public void CheckObjectPosition(Scripts.Scripting.ILocationObject obj)
    {
        foreach (var one in _targetedContainer.GetHaveCasesByObj(obj))
            AddToQueueBeginning(new CaseRun(one));
        TryExecuteCases();
    }

    private static string? FindText(string path)
    {
        path = $"{ScriptingFacade.ScriptsFolder}/{path.TrimStart('/')}";
        return ConfigManager.IsConfigExist(path) ? ConfigManager.GetStringConfig(path) : null;
    }

    private static Script<TCase, TOperation> Read(string text)
    {
        var script = new Script<TCase, TOperation>();
        script.AddCasesFrom(text);
        return script;
    }

    private void ExecuteCases(IReadOnlyList<TCase> cases, CaseContext context, UseRound? round = null)
    {
        for (int i = cases.Count - 1; i >= 0; i--)
            AddToQueueBeginning(new CaseRun(cases[i], context.Clone(), round));
        TryExecuteCases();
    }

    /// <summary>A case waits only once: an earlier run of it that has not begun is dropped.</summary>
    private void AddToQueueBeginning(CaseRun run)
    {
        if (FindQueued(run.Case!) is var place and >= 0)
        {
            var dropped = _casesForExecute[place];
            _casesForExecute.RemoveAt(place);
            dropped.Round?.Note(dropped.Case!, passed: false);
        }
        _casesForExecute.Insert(0, run);
    }

    private int FindQueued(TCase one)
    {
        for (int i = 0; i < _casesForExecute.Count; i++)
        {
            if (_casesForExecute[i].Case == one)
                return i;
        }
        return -1;
    }

    /// <summary>
    /// Starts one case after another until one has to wait. Cases that end at once come back here while this still goes on; it
    /// then starts the next for them, so that a case can even follow itself.
    /// </summary>
    private void TryExecuteCases()
    {
        if (_isRunningQueue || Instruction.PostponeIfEnding(_tryExecuteCases))
            return;
        _isRunningQueue = true;
        try
        {
            while (!IsExecuting && _casesForExecute.Count > 0)
                Start(_casesForExecute[0]);
        }
        finally
        {
            _isRunningQueue = false;
        }
    }

    private void Start(CaseRun run)
    {
        _casesForExecute.RemoveAt(0);
        _current = run;
        _currentContext = run.Context ?? TakeFreshContext();
        run.Case!.Run(_currentContext, _handleEnd);
        if (_isStarted)
            return;
        _isStarted = true;
        ScriptingFacade.SendFirstExecuteSignal();
    }

    private void HandleEnd(bool success)
    {
        if (_current is not { Case: { } ended } run)
            return;
        _current = default;
        // Without instructions nobody can have kept the context: most runs end here, many each second.
        if (run.Context is null && ended.CheckResult != true)
            _spareContext = _currentContext;
        if (!ended.Repeat && !ended.HasTargetedUseCondition && (ended.Once || success))
        {
            Cases.Remove(ended);
            _targetedContainer.RemoveCase(ended);
        }
        run.Round?.Note(ended, ended.CheckResult == true);
        TryExecuteCases();
    }

    private CaseContext TakeFreshContext()
    {
        var context = _spareContext ?? new CaseContext();
        _spareContext = null;
        return context;
    }

    /// <param name="Context">Null for a fresh one.</param>
    /// <param name="Round">Hears how the case has answered.</param>
    private readonly record struct CaseRun(TCase? Case, CaseContext? Context = null, UseRound? Round = null);

    /// <summary>Asks the cases of a used object, and runs those that apply once all have answered.</summary>
    private sealed class UseRound(Script<TCase, TOperation> script, int asked, CaseContext context)
    {
        private readonly List<TCase> _passed = [];
        private int _left = asked;

        public void Note(TCase one, bool passed)
        {
            if (passed)
                _passed.Add(one);
            if (--_left == 0)
                script.ExecuteCases(_passed, context);
        }
    }
}
