namespace Engine;

/// <summary>Plays a sound of its own, and others once beside it, all at its volume. Falls silent when its object is switched off.</summary>
public sealed class AudioSource : Component
{
    private readonly List<(Voice Voice, float Volume)> _others = [];
    private Voice? _voice;

    /// <summary>Another one ends what plays.</summary>
    [Authored]
    public Sound? Sound
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _voice?.Stop();
            _voice = null;
        }
    }

    [Authored]
    public bool Loops { get; set; }

    [Authored]
    public float Volume
    {
        get;
        set
        {
            field = value;
            _voice?.Volume = value;
            foreach (var (voice, volume) in _others)
                voice.Volume = value * volume;
        }
    } = 1;

    /// <summary>Play whenever the object becomes active.</summary>
    [Authored]
    public bool PlaysByItself { get; set; }

    /// <summary>Its own sound is heard; pausing ends that.</summary>
    public bool IsPlaying => _voice is { IsDone: false, IsPaused: false };

    /// <summary>Seconds since the start of its own sound.</summary>
    public float Time => _voice?.Time ?? 0;

    /// <summary>Starts its own sound anew, or goes on where it was paused.</summary>
    public void Play()
    {
        if (_voice is { IsDone: false, IsPaused: true })
        {
            Resume();
            return;
        }
        _voice?.Stop();
        _voice = Sound is not null && IsRunning ? Game.Current.Audio.Play(Sound, Volume, Loops) : null;
    }

    /// <summary>Plays a sound beside its own one.</summary>
    public void PlayOnce(Sound sound, float volume = 1)
    {
        if (!IsRunning)
            return;
        _others.RemoveAll(static o => o.Voice.IsDone);
        _others.Add((Game.Current.Audio.Play(sound, Volume * volume), volume));
    }

    /// <summary>Holds everything it plays.</summary>
    public void Pause() => SetPaused(true);

    public void Resume() => SetPaused(false);

    /// <summary>Ends everything it plays.</summary>
    public void Stop()
    {
        _voice?.Stop();
        _voice = null;
        foreach (var (voice, _) in _others)
            voice.Stop();
        _others.Clear();
    }

    private protected override void Join()
    {
        if (PlaysByItself)
            Play();
    }

    private protected override void Leave() => Stop();

    private void SetPaused(bool paused)
    {
        _voice?.IsPaused = paused;
        foreach (var (voice, _) in _others)
            voice.IsPaused = paused;
    }
}
