namespace Kernova.Analytics;

/// <summary>A frame rate that a part of all frames did not reach. Virtual machines tell nothing about devices and stay silent.</summary>
/// <param name="percentile">From 0 to 1.</param>
public sealed class TrackFpsCommand(float percentile, int fpsValue) : AbstractTempTrackCommand
{
    public static void Track(float percentile, int fpsValue)
    {
        if (!TrackedDeviceInfo.IsVirtualMachine)
            new TrackFpsCommand(percentile, fpsValue).Execute();
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.eventValue) = ("fps", $"percentile_{MathF.Round(percentile * 100)}", fpsValue);

    protected override void BaseFillData(AnalyticsGameDataVO data) => TrackedDeviceInfo.AddTo(data);
}
