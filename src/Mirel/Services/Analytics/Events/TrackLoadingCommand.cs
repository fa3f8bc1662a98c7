using System.Diagnostics;
using System.Globalization;
using System.Text;
using Kernova.Saves;

namespace Kernova.Analytics;

/// <summary>A part of the start, as the report names it.</summary>
public interface ILoadingPhaseType
{
    string GetPhaseType();

    /// <summary>It runs beside others and does not add to the waiting time.</summary>
    bool IsNotBlockPhase();

    bool IsFirstPhase();

    bool isLastPhase();
}

/// <param name="Time">Seconds that it took.</param>
/// <param name="SinceStartupTime">Seconds from the start of the program to its end.</param>
public readonly record struct LoadingPhase(ILoadingPhaseType PhaseType, float Time, float SinceStartupTime);

/// <summary>Tells once, when the start is over, how long each part of it took. The log gets the same as a table.</summary>
public sealed class TrackLoadingCommand : AbstractTempTrackCommand
{
    /// <summary>Longer pauses between two phases are reported, too.</summary>
    private const float DEFF_TIME_THRESHOLD = 0.3f;

    private static readonly DateTimeOffset ProgramStart = Process.GetCurrentProcess().StartTime;
    private static readonly TrackLoadingCommand Instance = new();

    private readonly List<LoadingPhase> _timesPhases = [];
    private float _lastTime;

    private TrackLoadingCommand() { }

    /// <summary>By the clock that measures the phases.</summary>
    private static float Now => (float)(Time.Clock.GetUtcNow() - ProgramStart).TotalSeconds;

    /// <summary>A phase that began when the last one told so ended.</summary>
    public static void CompletePhase(ILoadingPhaseType phase)
    {
        float now = Now;
        // The first phase is measured from the start of the program. Whatever was added earlier lies within it and would count twice.
        if (Instance._lastTime == 0)
            Instance._timesPhases.Clear();
        Instance.Add(new LoadingPhase(phase, now - Instance._lastTime, now));
        Instance._lastTime = now;
    }

    public static void CompletePhaseWithTime(ILoadingPhaseType phase, float time) => Instance.Add(new LoadingPhase(phase, time, Now));

    public static void TrackData()
    {
        if (!TrackedDeviceInfo.IsVirtualMachine)
            Instance.Execute();
    }

    /// <summary>The log gets its table without a server, too.</summary>
    protected override void ExecInternal()
    {
        Track(null, null);
        NotifyComplete();
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1) = ("gameloading", "milliseconds");

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        float now = Now, blocking = 0, lastGap = 0;
        float start = _timesPhases.Find(static phase => phase.PhaseType.IsFirstPhase()).SinceStartupTime;
        float end = _timesPhases.Find(static phase => phase.PhaseType.isLastPhase()).SinceStartupTime;
        var table = new StringBuilder("Track gameloading");
        foreach (var (type, time, sinceStartup) in _timesPhases)
        {
            string name = type.GetPhaseType();
            data[name] = data.GetValue<int>(name) + ToMilliseconds(time);
            if (type.IsNotBlockPhase())
            {
                table.Append(CultureInfo.InvariantCulture, $"\n     time = {time:0.000} - async -  {name}");
                continue;
            }
            blocking += time;
            float allGaps = sinceStartup - blocking, gap = allGaps - lastGap;
            if (Math.Abs(gap) > DEFF_TIME_THRESHOLD)
                data["diff_" + name] = ToMilliseconds(gap);
            lastGap = allGaps;
            table.Append(CultureInfo.InvariantCulture, $"\n {(end > 0 ? (int)(sinceStartup / end * 100) : 0)}% time = {time:0.000}; totalTime = {blocking:0.000}; ")
                .Append(CultureInfo.InvariantCulture, $"startupTime = {sinceStartup:0.000}; addDiffTime = {allGaps:0.000}; diffTime = {gap:0.000}  {name}");
        }
        data["other_time"] = ToMilliseconds(now - blocking);
        if (now < blocking)
        {
            LogError("'OtherTime' is negative! Its must includes time for rendering, switching commands on next frames and so on.",
                "Some loading phase from 'LoadingPhaseType' contains another itself. See logs in file for determinate error loading phase by negative 'diffTime'.",
                "And then add this phase to notBlockPhases list if needed.");
        }
        data["total_time"] = ToMilliseconds(now);
        data["isnew"] = SaveSessionInfo.IsFirstSession ? 1 : 0;
        TrackedDeviceInfo.AddTo(data);
        Log.RequiredInfo($"{table}\nOTHER_TIME: {now - blocking:0.000}\nTOTAL_TIME: {now:0.000}\nDry loading duration: {end - start:0.000}");
    }

    private static int ToMilliseconds(float seconds) => (int)MathF.Round(seconds * 1000);

    private void Add(LoadingPhase phase)
    {
        if (!Complete)
            _timesPhases.Add(phase);
    }
}
