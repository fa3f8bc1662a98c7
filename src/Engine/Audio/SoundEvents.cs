namespace Engine;

public sealed class NoSuchSoundEventException(string name) : Exception($"There is no sound event {name}.")
{
    public string EventName { get; } = name;
}

/// <summary>A group of events that is paused and turned down together.</summary>
public sealed class SoundBus
{
    public float Volume { get; set; } = 1;

    /// <summary>What starts meanwhile stays silent until the bus goes on, and then begins.</summary>
    public bool IsPaused { get; set; }
}

/// <summary>Plays the events of sound banks by name. Whoever starts one need not know its sounds, and lets it go.</summary>
public sealed class SoundEvents
{
    private readonly Dictionary<string, SoundEvent> _events = [];
    private readonly Dictionary<string, SoundBus> _buses = [];
    private readonly Dictionary<string, float> _parameters = [];
    private readonly List<PlayedEvent> _played = [];

    public void Load(SoundBank bank)
    {
        foreach (var (name, sound) in bank.Events)
            _events[name] = sound;
        BusOf(bank.Name);
    }

    /// <summary>The bus of a bank; it can be set up before the bank is loaded.</summary>
    public SoundBus BusOf(string name)
    {
        if (!_buses.TryGetValue(name, out var bus))
            _buses[name] = bus = new SoundBus();
        return bus;
    }

    public bool Has(string name) => _events.ContainsKey(name);

    /// <exception cref="NoSuchSoundEventException">No loaded bank has it.</exception>
    public void Start(string name)
    {
        if (!_events.TryGetValue(name, out var sound))
            throw new NoSuchSoundEventException(name);
        _played.Add(new PlayedEvent(sound, BusOf(sound.Bus), GetParameter(sound.Parameter)));
    }

    /// <summary>Ends all events on a bus.</summary>
    /// <param name="fade">Let each fall silent in its own time.</param>
    public void Stop(string bus, bool fade)
    {
        foreach (var played in _played)
        {
            if (played.Event.Bus == bus)
                played.Stop(fade);
        }
    }

    /// <param name="immediately">Without blending from part to part.</param>
    public void SetParameter(string name, float value, bool immediately = false)
    {
        _parameters[name] = value;
        foreach (var played in _played)
        {
            if (immediately && played.Event.Parameter == name)
                played.Blend(value, float.PositiveInfinity);
        }
    }

    public float GetParameter(string name) => _parameters.GetValueOrDefault(name);

    internal void Frame(float seconds)
    {
        int kept = 0;
        for (int i = 0; i < _played.Count; i++)
        {
            var played = _played[i];
            played.Blend(GetParameter(played.Event.Parameter), seconds);
            if (!played.IsDone)
                _played[kept++] = played;
        }
        _played.RemoveRange(kept, _played.Count - kept);
    }

    /// <summary>One start of an event.</summary>
    private sealed class PlayedEvent
    {
        private readonly SoundBus _bus;
        private readonly Voice[] _voices;
        private readonly float[] _shares;
        private float _fade = 1;
        private bool _isEnding;

        public PlayedEvent(SoundEvent played, SoundBus bus, float parameter)
        {
            (Event, _bus) = (played, bus);
            Sound[] sounds = played.PlaysTogether ? [.. played.Sounds.Select(static sound => sound.Value)] : [played.TakeNext(Time.RealNow)];
            _shares = new float[sounds.Length];
            // They begin together when all are there, and stay together.
            float speed = played.PickSpeed();
            _voices = [.. sounds.Select(s => Game.Current.Audio.Play(s, 0, played.Loops, isPaused: true, speed))];
            Blend(parameter, float.PositiveInfinity);
        }

        public SoundEvent Event { get; }

        public bool IsDone { get; private set; }

        public void Stop(bool fade)
        {
            _isEnding = true;
            if (fade && Event.FadeOut > 0 && !_bus.IsPaused)
                return;
            foreach (var voice in _voices)
                voice.Stop();
            IsDone = true;
        }

        public void Blend(float parameter, float seconds)
        {
            if (_isEnding && !_bus.IsPaused && float.IsFinite(seconds))
                _fade -= seconds / Event.FadeOut;
            if (_fade <= 0)
                Stop(fade: false);
            int heard = _voices.Length == 1 ? 0 : Math.Clamp((int)parameter, 0, _voices.Length - 1);
            bool isDone = true;
            for (int i = 0; i < _voices.Length; i++)
            {
                float step = seconds / Math.Max(Event.Blend, 1e-3f), aim = i == heard ? 1 : 0;
                _shares[i] = Math.Clamp(aim, _shares[i] - step, _shares[i] + step);
                _voices[i].IsPaused = _bus.IsPaused;
                _voices[i].Volume = Event.Volume * _bus.Volume * _shares[i] * Math.Max(_fade, 0);
                isDone &= _voices[i].IsDone;
            }
            IsDone |= isDone;
        }
    }
}
