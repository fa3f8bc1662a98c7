using Kernova.Analytics;

namespace KontagentCustomEvents;

/// <summary>Measures how smoothly the game runs in each place and level, and reports it when the player goes on.</summary>
public sealed class PerformanceTrackingManager : MBSingleton<PerformanceTrackingManager>
{
    private readonly FrameRates _rates = new();
    private GameModeType _modeType;
    private string _levelName = "";
    private double _lastFrame;

    public static void StartMeasures(GameModeType modeType, string levelName)
    {
        if (!AnalyticFacade.IsHeard)
            return;
        EndMeasures();
        (Instance._modeType, Instance._levelName, Instance._lastFrame) = (modeType, levelName, Time.RealNow);
    }

    public static void EndMeasures()
    {
        if (HasInstance())
            Instance.TrySendTrackMessage();
    }

    protected override void OnFrame()
    {
        if (_modeType == GameModeType.None || Time.RealNow <= _lastFrame)
            return;
        _rates.Add((float)(Time.RealNow - _lastFrame));
        _lastFrame = Time.RealNow;
    }

    protected override void OnQuit() => TrySendTrackMessage();

    private void TrySendTrackMessage()
    {
        if (_modeType != GameModeType.None && _rates.AreTelling)
            new TrackFPSCommand(_modeType, _levelName, _rates).Execute();
        _rates.Clear();
        _modeType = GameModeType.None;
    }
}
