namespace Kernova.Utils;

/// <summary>Counts frames in real time and reports every half minute the rate that three quarters of the samples stay below.</summary>
public sealed class SimpleFPSCounter : MBSingleton<SimpleFPSCounter>
{
    private const float UPDATE_INTERVAL_SEC = 0.5f;
    private const float TARGET_PERCETILE = 0.75f;
    private const float AGREGATE_TIME_SEC = 30;

    private readonly List<int> _fpsValuesList = [];

    /// <summary>The percentile and its frames per second.</summary>
    public event Action<float, int>? MeasureEvent;

    protected override void OnStart() => StartRoutine(Measure());

    private IEnumerator<Wait> Measure()
    {
        float covered = 0;
        while (true)
        {
            var (time, frame) = (Time.RealNow, Time.Frame);
            yield return Wait.RealSeconds(UPDATE_INTERVAL_SEC);
            double elapsed = Time.RealNow - time;
            _fpsValuesList.Add((int)((Time.Frame - frame) / elapsed));
            covered += (float)elapsed;
            if (covered < AGREGATE_TIME_SEC)
                continue;
            WaitHandler();
            covered = 0;
            _fpsValuesList.Clear();
        }
    }

    private void WaitHandler()
    {
        _fpsValuesList.Sort();
        MeasureEvent?.Invoke(TARGET_PERCETILE, _fpsValuesList[(int)(_fpsValuesList.Count * TARGET_PERCETILE)]);
    }
}
