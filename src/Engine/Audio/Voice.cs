namespace Engine;

/// <summary>
/// One sound being played. It keeps its own time, so that the game goes the same way without any speakers.
/// Routines can wait for its end.
/// </summary>
public sealed class Voice : IAwaited
{
    // It may be heard a little longer than this voice lasts, for the speakers are behind.
    private MixerLine? _line;
    private readonly float _speed;

    internal Voice(Sound sound, bool loops, float volume, bool isPaused, float speed, Mixer? mixer)
    {
        (Sound, Loops, _speed) = (sound, loops, speed);
        (Volume, IsPaused) = (volume, isPaused);
        Join(mixer);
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
            _line?.Volume = value;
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
            _line?.IsPaused = value;
        }
    }

    public void Stop()
    {
        IsDone = true;
        _line?.IsStopped = true;
    }

    /// <summary>Unless it is heard already, it is from now on, from where it has come to.</summary>
    internal void Join(Mixer? mixer) => _line ??= mixer?.Play(Sound, Loops, Volume, IsPaused, _speed, Time);

    internal void Advance(double seconds)
    {
        if (IsPaused || IsDone)
            return;
        Time += (float)seconds * _speed;
        if (Time < Sound.Length)
            return;
        if (Loops && Sound.Length > 0)
            Time %= Sound.Length;
        else
            IsDone = true;
    }
}
