namespace Kernova.UI;

/// <summary>Lets the particles of its object flow for a while, each time it is switched on.</summary>
[Requires(typeof(Particles))]
public sealed class ParticlesAutoEmitter : Component
{
    /// <summary>Without one the particles keep their own.</summary>
    [Authored] private float _rateOverTime = -1;

    /// <summary>Seconds; without them they flow on.</summary>
    [Authored] private float _time = -1;

    private Tween _end;

    protected override void OnEnabled()
    {
        var particles = Get<Particles>()!;
        particles.Emits = true;
        if (_rateOverTime > 0)
            particles.Rate = _rateOverTime;
        // Stored effects come back before the time of their last show is over.
        _end.Cancel();
        if (_time > 0)
            _end = Tween.Delay(_time, this).Then(() => particles.Emits = false);
    }
}
