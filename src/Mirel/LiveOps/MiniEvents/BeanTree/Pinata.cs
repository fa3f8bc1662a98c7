namespace minievents;

/// <summary>A gift that has to be hit some times before it bursts. Each hit makes it grow.</summary>
public sealed class Pinata : Component
{
    private const string TAP = "tap_reaction";
    private const string OPEN = "open";
    private const int Pieces = 100;
    private const float Growth = 1.2f;

    /// <summary>Hits that come too slowly don't count.</summary>
    [Authored] private bool _needResetClicks;

    /// <summary>In seconds, from the first hit.</summary>
    [Authored] private float _clickInterval = 2;

    [Authored] private int _clicksToOpen = 4;
    [Authored] private Particles _confetti;
    [Authored] private Particles _feathers;

    /// <summary>While it flies.</summary>
    [Authored] private Particles _trail;

    /// <summary>In degrees, after each hit.</summary>
    [Authored] private List<float> _angles = [];

    private int _clickCount;
    private float _timer;

    /// <summary>It bursts.</summary>
    public event Action? Opened;

    [Authored]
    public Skeleton Body { get; private set; }

    public bool IsActive { get; private set; }

    public void SetOff() => _trail.Emits = true;

    public void Activate() => (IsActive, _trail.Emits) = (true, false);

    public void Rest() => (IsActive, _trail.Emits, _clickCount, _timer) = (false, false, 0, 0);

    public void ProcessClick()
    {
        if (!IsActive)
            return;
        _clickCount++;
        Body.Play(TAP, loop: false, track: 1);
        Body.Owner.LocalScale *= Growth;
        if (_angles.Count > 0)
            Body.Owner.LocalAngle = _angles[_clickCount % _angles.Count];
        _feathers.Emit(Pieces);
        AudioManager.PlaySound(SoundEnum.BeantreePinataTap);
    }

    public void EmitConfetti() => _confetti.Emit(Pieces);

    protected override void OnFrame()
    {
        if (!IsActive || _clickCount == 0)
            return;
        _timer += Time.RealDelta;
        if (_needResetClicks && _timer > _clickInterval)
            (_clickCount, _timer) = (0, 0);
        if (_clickCount >= _clicksToOpen)
            Open();
    }

    private void Open()
    {
        Rest();
        Body.Clear();
        Body.Play(OPEN, loop: false);
        Opened?.Invoke();
        AudioManager.PlaySound(SoundEnum.BeantreePinataDestroy);
    }
}
