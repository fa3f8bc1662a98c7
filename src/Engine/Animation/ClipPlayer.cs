namespace Engine;

/// <summary>
/// Plays clips on its object: they move members of the object, its children and their components, and call public
/// methods of the object's components at marked moments. It writes only what the clip has tracks for, and nothing
/// once a clip that doesn't repeat has ended.
/// </summary>
public sealed class ClipPlayer : Component, IMoving, IChecked
{
    private readonly ClipBindings _bindings = new();
    private FrameClock _clock;
    private long _playedIn;

    /// <summary>Played by <see cref="Play()"/>.</summary>
    [Authored]
    public Clip? Clip { get; set; }

    /// <summary>More clips, to be played by name.</summary>
    [Authored]
    public List<Clip> Clips { get; set; } = [];

    /// <summary>Play whenever the object becomes active.</summary>
    [Authored]
    public bool PlaysByItself { get; set; } = true;

    [Authored]
    public float Speed { get; set; } = 1;

    [Authored]
    public Clock Clock { get; set; }

    /// <summary>What is playing or was played last.</summary>
    public Playback? Playback { get; private set; }

    /// <summary>A held clip goes on playing at its end.</summary>
    public bool IsPlaying => Playback is { IsStopped: false } playback && (!playback.HasEnded || playback.Wrap == ClipWrap.Hold);

    public Playback? Play() => Clip is null ? null : Play(Clip);

    public Playback? Play(string name)
    {
        foreach (var clip in Clips)
        {
            if (clip.Name == name)
                return Play(clip);
        }
        if (Clip?.Name == name)
            return Play(Clip);
        EngineLog.Error($"{Owner.Path} has no clip {name}");
        return null;
    }

    /// <param name="wrap">In place of the clip's own.</param>
    public Playback Play(Clip clip, ClipWrap? wrap = null)
    {
        Stop();
        _bindings.Of(Owner, clip).Restart();
        Playback = new Playback(clip, wrap);
        _playedIn = Time.Frame;
        return Playback;
    }

    /// <summary>Everything stays as it is now.</summary>
    public void Stop()
    {
        Playback?.IsStopped = true;
    }

    /// <summary>Shows the pose of a time, by default of where the clip stands. Calls no moments.</summary>
    public void Sample(float? time = null)
    {
        if ((Playback?.Clip ?? Clip) is { } clip)
            _bindings.Of(Owner, clip).Write(time ?? Playback?.Time ?? 0);
    }

    public IEnumerable<string> FindFaults() => Clips.Append(Clip).OfType<Clip>().SelectMany(clip => new ClipBinding(Owner, clip).Faults);

    void IMoving.Move()
    {
        if (Playback is not { IsDone: false } playback)
            return;
        // What starts in this frame shows its beginning.
        playback.Advance(_playedIn == Time.Frame ? 0 : _clock.Delta(this, Clock) * Speed);
        var binding = _bindings.Of(Owner, playback.Clip);
        binding.Write(playback.Time);
        binding.CallMoments(playback);
    }

    private protected override void Join()
    {
        Game.Current.Motion.Add(this);
        if (PlaysByItself && Play() is not null)
            Sample();
    }

    private protected override void Leave() => Game.Current.Motion.Remove(this);
}
