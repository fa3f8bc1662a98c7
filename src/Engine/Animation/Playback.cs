namespace Engine;

/// <summary>One clip being played: where it stands, how fast it goes. Routines can wait for its end.</summary>
public sealed class Playback : IAwaited
{
    // Sums of frame times miss round numbers by a hair; an end must not come a frame later for it.
    private const float Hair = 1e-4f;

    private readonly Queue<ClipMoment>? _passed;
    private float _time;
    private bool _isFresh = true;
    private bool _runsBack;

    internal Playback(Clip clip, ClipWrap? wrap = null)
    {
        Clip = clip;
        Wrap = wrap ?? clip.Wrap;
        if (clip.Moments.Count > 0)
            _passed = new Queue<ClipMoment>();
    }

    public Clip Clip { get; }

    public ClipWrap Wrap { get; set; }

    public float Speed { get; set; } = 1;

    public float Length => Clip.Length;

    /// <summary>Setting it skips the moments between.</summary>
    public float Time
    {
        get => _time;
        set
        {
            _time = Math.Clamp(value, 0, Length);
            _isFresh = true;
            HasEnded = false;
        }
    }

    /// <summary>0 at the start of the clip, 1 at its end.</summary>
    public float NormalizedTime
    {
        get => Length > 0 ? Time / Length : HasEnded ? 1 : 0;
        set => Time = value * Length;
    }

    /// <summary>A clip that doesn't repeat has shown its last pose.</summary>
    public bool HasEnded { get; private set; }

    /// <summary>It has ended, was stopped or was replaced.</summary>
    public bool IsDone => HasEnded || IsStopped;

    public bool IsStopped { get; internal set; }

    /// <summary>How often the end was reached.</summary>
    public int Rounds { get; private set; }

    public static implicit operator Wait(Playback playback) => Wait.Until(playback);

    /// <summary>Moves on and remembers the moments passed. They are called after the pose, by <see cref="TakeMoment"/>.</summary>
    internal void Advance(float seconds)
    {
        if (HasEnded)
            return;
        float time = _time, left = seconds * Speed * (_runsBack ? -1 : 1);
        if (_isFresh)
            PassAt(time);
        bool goesOn = left != 0 || Length == 0;
        while (goesOn)
        {
            bool forward = left >= 0;
            float end = forward ? Length : 0, aim = time + left;
            if (forward ? aim < end - Hair : aim > end + Hair)
            {
                Pass(time, aim);
                time = aim;
                break;
            }
            Pass(time, end);
            left = aim - end;
            time = end;
            Rounds++;
            switch (Wrap)
            {
                case ClipWrap.Loop when Length > 0:
                    time = Length - end;
                    PassAt(time);
                    break;
                case ClipWrap.PingPong when Length > 0:
                    _runsBack = !_runsBack;
                    left = -left;
                    break;
                default:
                    HasEnded = true;
                    break;
            }
            goesOn = !HasEnded && Math.Abs(left) > Hair;
        }
        _time = time;
        _isFresh = false;
    }

    internal bool TakeMoment(out ClipMoment moment)
    {
        moment = null!;
        return _passed is not null && _passed.TryDequeue(out moment!);
    }

    private void PassAt(float time)
    {
        if (_passed is null)
            return;
        foreach (var moment in Clip.Moments)
        {
            if (moment.Time == time)
                _passed.Enqueue(moment);
        }
    }

    /// <summary>What lies behind the start, up to and with the end.</summary>
    private void Pass(float from, float to)
    {
        if (_passed is null)
            return;
        var moments = Clip.Moments;
        if (to >= from)
        {
            for (int i = 0; i < moments.Count; i++)
            {
                if (moments[i].Time > from && moments[i].Time <= to)
                    _passed.Enqueue(moments[i]);
            }
        }
        else
        {
            for (int i = moments.Count - 1; i >= 0; i--)
            {
                if (moments[i].Time < from && moments[i].Time >= to)
                    _passed.Enqueue(moments[i]);
            }
        }
    }
}
