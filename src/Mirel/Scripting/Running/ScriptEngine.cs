using Kernova.Services;
using Scripts.Scripting;

namespace GameCore.Scripting;

/// <summary>
/// Runs the script of the location where the player is. It looks at a few cases at a time and rests after the last; the use of an
/// object, a game event and a step of the avatar run theirs at once, even while it is stopped.
/// </summary>
[LogSegment(LogSegment.system)]
public class ScriptEngine<TCase, TOperation> : Inst<ScriptEngine<TCase, TOperation>>, ITickable, IScriptEvents
    where TCase : ScriptCase<TOperation>
    where TOperation : AbstractMultiOperation<TOperation>
{
    public const int SCRIPT_CASE_COUNT_AT_ONCE = 15;

    /// <summary>In milliseconds.</summary>
    public const int TIME_BETWEEN_EXECUTE = 400;

    public const int UPDATE_COUNT_BETWEEN_CASES = 2;

    private Script<TCase, TOperation>? _script;
    private (string Path, Task<Script<TCase, TOperation>?> Script)? _next;
    private float _timeLeft;
    private long _countUpdate;
    private bool _isRunning;

    public bool IsExecuting => _script is { IsExecuting: true };

    /// <summary>The player is on the way to this location: its script is read meanwhile.</summary>
    public void ReadAhead(string clusterName, string locationName)
    {
        string path = $"{clusterName}/{locationName}";
        _next = (path, Script<TCase, TOperation>.ReadAhead(path));
    }

    /// <summary>Keeps the script that it has when this location has none. The scene with which the script begins is set at once.</summary>
    public void LoadForLocation(string clusterName, string locationName)
    {
        string path = $"{clusterName}/{locationName}";
        var loaded = _next is { } next && next.Path == path ? next.Script.GetAwaiter().GetResult() : Script<TCase, TOperation>.GetFromPath(path);
        _next = null;
        if (loaded is not { } script)
            return;
        EngineLog.Guard(script.SetScene);
        SetScript(script);
    }

    public void SetScript(Script<TCase, TOperation> script) => _script = script;

    public Script<TCase, TOperation>? GetScript() => _script;

    public void AppendCasesFrom(Script<TCase, TOperation> script) => _script?.AppendCasesFrom(script);

    public void DestroyCurrentScript()
    {
        (_countUpdate, _isRunning, _timeLeft) = (0, false, 0);
        var script = _script;
        _script = null;
        script?.Clear();
    }

    public void Start()
    {
        if (_script is null)
            return;
        _timeLeft = TIME_BETWEEN_EXECUTE;
        _isRunning = true;
    }

    /// <summary>Without the pause before the first look: what the location begins with follows at once.</summary>
    public void Open()
    {
        Start();
        _script?.RunNextPortion(SCRIPT_CASE_COUNT_AT_ONCE);
    }

    /// <summary>All that is due begins now, and not only when its turn comes.</summary>
    public void Hurry()
    {
        if (_isRunning)
            _script?.RunRound();
    }

    /// <summary>The running case goes on to its end.</summary>
    public void Stop()
    {
        _isRunning = false;
        _script?.Stop();
    }

    public void Tick()
    {
        if (_script is null || !_isRunning)
            return;
        _timeLeft -= Time.Delta * 1000;
        if (_timeLeft > 0 || ++_countUpdate % UPDATE_COUNT_BETWEEN_CASES != 0)
            return;
        _script.RunNextPortion(SCRIPT_CASE_COUNT_AT_ONCE);
        if (_script?.IsEndCases() == true)
            _timeLeft = TIME_BETWEEN_EXECUTE;
    }

    public bool AwaitsUse(ILocationObject obj) => _script?.AwaitsUse(obj) == true;

    public void ExecuteUse(ILocationObject obj, string? previousState) => _script?.ExecuteUse(obj, previousState);

    public void ExecuteEvent(string eventName, string? item) => _script?.ExecuteEvent(eventName, item);

    public void CheckObjectPosition(ILocationObject obj) => _script?.CheckObjectPosition(obj);
}
