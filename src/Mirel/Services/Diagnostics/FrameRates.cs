namespace KontagentCustomEvents;

/// <summary>Counts how often each frame rate came. It grows no further, however long somebody plays.</summary>
public sealed class FrameRates
{
    private const int FewestFrames = 30;

    /// <summary>A frame that takes so many times as long as the one before.</summary>
    private const int BreakdownLevel = 4;

    private readonly int[] _frames = new int[byte.MaxValue + 1];
    private int _count;
    private int _last;

    public float Seconds { get; private set; }

    /// <summary>How often the game has stumbled.</summary>
    public int Breakdowns { get; private set; }

    /// <summary>There are enough to tell anything.</summary>
    public bool AreTelling => _count >= FewestFrames;

    public int Average
    {
        get
        {
            long sum = 0;
            for (int rate = 0; rate < _frames.Length; rate++)
                sum += (long)rate * _frames[rate];
            return (int)Math.Round(sum / (double)_count);
        }
    }

    /// <param name="seconds">That the frame has taken.</param>
    public void Add(float seconds)
    {
        int rate = (int)Math.Clamp(MathF.Round(1 / seconds), 0, byte.MaxValue);
        Seconds += seconds;
        if (BreakdownLevel * rate < _last)
            Breakdowns++;
        _last = rate;
        _frames[rate]++;
        _count++;
    }

    /// <summary>The rate that so many percent of the frames did not reach.</summary>
    public int GetQuantile(int percent)
    {
        int left = (int)Math.Round((_count - 1) * percent / 100.0);
        int rate = 0;
        while ((left -= _frames[rate]) >= 0)
            rate++;
        return rate;
    }

    /// <summary>The next frame is still compared with the last one.</summary>
    public void Clear()
    {
        Array.Clear(_frames);
        (_count, Seconds, Breakdowns) = (0, 0, 0);
    }
}
