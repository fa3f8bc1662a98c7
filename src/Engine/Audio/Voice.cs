namespace Engine;

/// <summary>
/// One sound being played. It keeps its own time, so that the game goes the same way without any speakers.
/// Routines can wait for its end.
/// </summary>
public sealed class Voice : IAwaited
{
    // The speakers are a little behind; a sound's end must not be cut off.
    private const float SpeakerDelay = 0.3f;

    private SpeakerLine? _line;
    private double _sinceEnd;

    internal Voice(Sound sound, bool loops, float volume, bool isPaused, Speakers? speakers)
    {
        (Sound, Loops) = (sound, loops);
        (Volume, IsPaused) = (volume, isPaused);
        _line = speakers?.Play(sound, loops);
        if (_line is null)
            return;
        _line.Volume = volume;
        _line.IsPaused = isPaused;
    }

    public Sound Sound { get; }

    public bool Loops { get; }

    /// <summary>Seconds since the start; a repeated sound begins at 0 again.</summary>
    public float Time { get; private set; }

    public bool IsDone { get; private set; }

    /// <summary>1 as recorded.</summary>
    public float Volume
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (_line is not null)
                _line.Volume = value;
        }
    }

    public bool IsPaused
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (_line is not null)
                _line.IsPaused = value;
        }
    }

    /// <summary>Done, and silent as well.</summary>
    internal bool IsOver => IsDone && _line is null;

    public void Stop()
    {
        IsDone = true;
        _line?.Dispose();
        _line = null;
    }

    internal void Advance(double seconds)
    {
        if (IsPaused)
            return;
        if (IsDone)
        {
            _sinceEnd += seconds;
            if (_sinceEnd > SpeakerDelay)
                Stop();
            return;
        }
        Time += (float)seconds;
        if (Time < Sound.Length)
            return;
        if (Loops && Sound.Length > 0)
            Time %= Sound.Length;
        else
            IsDone = true;
    }
}
