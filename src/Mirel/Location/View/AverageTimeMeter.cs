namespace Mirel.Location;

/// <summary>Measures something a number of times and tells the average in milliseconds.</summary>
public sealed class AverageTimeMeter(int totalMeterCount, Action<long> completeHandler)
{
    private readonly TimeMeter _meter = new(nameof(AverageTimeMeter));
    private int _currMeasure;
    private long _accumulateMeasureTime;

    public bool MeasureIsStoped { get; private set; }

    /// <summary>0 until all measures are taken.</summary>
    public long AverageMeasureTime { get; private set; }

    public void BeginMeasure()
    {
        if (!MeasureIsStoped)
            _meter.restart();
    }

    public void EndMeasure()
    {
        if (MeasureIsStoped)
            return;
        _accumulateMeasureTime += _meter.getTime();
        if (++_currMeasure < totalMeterCount)
            return;
        Stop();
        AverageMeasureTime = _accumulateMeasureTime / totalMeterCount;
        completeHandler(AverageMeasureTime);
    }

    public void Stop() => MeasureIsStoped = true;

    /// <summary>Begins anew.</summary>
    public void Reset() => (_currMeasure, _accumulateMeasureTime, MeasureIsStoped, AverageMeasureTime) = (0, 0, false, 0);
}
