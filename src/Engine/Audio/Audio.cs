namespace Engine;

/// <summary>All sounds being played. The speakers are opened with the first one; a game without a window needs none.</summary>
public sealed class Audio : IDisposable
{
    private readonly Game _game;
    private readonly List<Voice> _voices = [];
    private Speakers? _speakers;
    private double _now;

    internal Audio(Game game) => _game = game;

    public SoundEvents Events { get; } = new();

    /// <summary>What is playing now.</summary>
    public IReadOnlyList<Voice> Voices => _voices;

    /// <summary>What the speakers play. Null while nobody listens; whoever wants to, without speakers, puts one in.</summary>
    public Mixer? Mixer
    {
        get;
        set
        {
            field = value;
            foreach (var voice in _voices)
                if (!voice.IsDone)
                    voice.Join(value);
        }
    }

    /// <param name="speed">Above 1 it is quicker and higher.</param>
    public Voice Play(Sound sound, float volume = 1, bool loops = false, bool isPaused = false, float speed = 1)
    {
        if (_speakers is null && _game.Window is not null)
            OpenSpeakers();
        var voice = new Voice(sound, loops, volume, isPaused, speed, Mixer);
        _voices.Add(voice);
        return voice;
    }

    /// <summary>Holds everything while the game is in the background.</summary>
    internal void Hold(bool hold) => _speakers?.Hold(hold);

    /// <summary>There is a new device. Whoever had none hears from now on what is playing already.</summary>
    internal void FindDevice()
    {
        if (_speakers is { IsOpen: false })
            OpenSpeakers();
    }

    internal void Frame()
    {
        Events.Frame(Time.RealDelta);
        // Sounds don't wait for long frames.
        double passed = Time.RealNow - _now;
        _now = Time.RealNow;
        int kept = 0;
        for (int i = 0; i < _voices.Count; i++)
        {
            var voice = _voices[i];
            voice.Advance(passed);
            if (!voice.IsDone)
                _voices[kept++] = voice;
        }
        _voices.RemoveRange(kept, _voices.Count - kept);
    }

    public void Dispose()
    {
        _voices.Clear();
        _speakers?.Dispose();
        _speakers = null;
        Mixer?.Clear();
    }

    private void OpenSpeakers()
    {
        var mixer = Mixer ?? new Mixer();
        _speakers ??= new Speakers();
        if (_speakers.Open(mixer))
            Mixer = mixer;
    }
}
