namespace Match3.ECS.View;

/// <summary>Timers of random length that tell a crowd of idle things when one of them may move.</summary>
public sealed class CrowdDelays
{
    private readonly float _minDelay, _maxDelay;
    private readonly float[] _animDelays;

    public CrowdDelays(float minDelay = 2, float maxDelay = 12, int delaysCount = 9)
    {
        (_minDelay, _maxDelay) = (minDelay, maxDelay);
        _animDelays = new float[delaysCount];
        foreach (ref float delay in _animDelays.AsSpan())
            delay = Draw();
    }

    /// <summary>How many have run out in this time. They start anew.</summary>
    public int WaitAndGetFinishedCount(float dt)
    {
        int finished = 0;
        foreach (ref float delay in _animDelays.AsSpan())
        {
            delay -= dt;
            if (delay > 0)
                continue;
            delay = Draw();
            finished++;
        }
        return finished;
    }

    private float Draw() => _minDelay + Random.Shared.NextSingle() * (_maxDelay - _minDelay);
}
