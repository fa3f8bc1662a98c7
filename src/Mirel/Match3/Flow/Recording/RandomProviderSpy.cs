using System.Diagnostics;

namespace Match3.ECS;

/// <summary>
/// Notes who draws random numbers and how many in a row. A replay is exact only when the log is the same again: the first
/// difference is reported.
/// </summary>
public sealed class RandomProviderSpy
{
    private static string? _currentModule;

    private readonly List<ISpyUnit> _units = [];
    private string[]? _verified;
    private int _verifiedCount;
    private int _totalCalls;

    private interface ISpyUnit
    {
        string GetDesc();
    }

    /// <summary>Books the draws from here on to a system.</summary>
    public static void BeginConcreteModule(string name)
    {
        if (_currentModule is not null)
            Log.Error($" !!! Should end work with module {_currentModule} before calling new {name}");
        _currentModule = name;
    }

    public static void EndConcreteModule()
    {
        if (_currentModule is null)
            Log.Error(" !!! Try end work with module, but it's not started");
        _currentModule = null;
    }

    /// <summary>A number is drawn.</summary>
    public void Next()
    {
        _totalCalls++;
        string module = _currentModule ?? FindCaller();
        if (_units.LastOrDefault() is not SpyCallUnit unit || unit.ModuleName != module)
            Add(unit = new SpyCallUnit(module, _totalCalls));
        unit.CallsCount++;
    }

    public void AddMarker(string text) => Add(new SpyMarkerUnit(text));

    /// <param name="lines">The log of the recorded game; empty to check nothing.</param>
    public void VerifyRecordedLog(string[]? lines) => (_verified, _verifiedCount) = (lines is { Length: > 0 } ? lines : null, 0);

    public void Reset() => _verified = null;

    public string GetCallsLog() => string.Join('\n', _units.Select(static unit => unit.GetDesc()));

    /// <summary>The code that has asked the provider; for a list that is shuffled, whoever shuffles it.</summary>
    private static string FindCaller()
    {
        var caller = new StackTrace(2).GetFrames().Select(static frame => frame.GetMethod())
            .FirstOrDefault(static method => method is { Name: not "Shuffle" } && !typeof(IRandomProvider).IsAssignableFrom(method.DeclaringType));
        return $"{caller?.DeclaringType?.Name}.{caller?.Name}()";
    }

    private void Add(ISpyUnit unit)
    {
        VerifyLast();
        _units.Add(unit);
    }

    private void VerifyLast()
    {
        if (_verified is null || _verifiedCount >= _verified.Length || _units.Count == 0)
            return;
        string recorded = _verified[_verifiedCount++], now = _units[^1].GetDesc();
        if (recorded == now)
            return;
        _verified = null;
        Log.Error($"{recorded}\n{now}    <- different at replay! Verification stopped");
    }

    private sealed class SpyCallUnit(string moduleName, int firstCallIdx) : ISpyUnit
    {
        public int CallsCount;

        public string ModuleName { get; } = moduleName;

        public string GetDesc() => $":{firstCallIdx,8} [{ModuleName}] x {CallsCount}";
    }

    private sealed class SpyMarkerUnit(string markerText) : ISpyUnit
    {
        public string GetDesc() => $"> {markerText}";
    }
}
