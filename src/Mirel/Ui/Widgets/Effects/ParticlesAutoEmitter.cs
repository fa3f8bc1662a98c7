namespace Kernova.UI;

/// <summary>Lets the particles of its object flow for a while, each time it is switched on.</summary>
[Requires(typeof(Particles))]
public sealed class ParticlesAutoEmitter : Component
{
    /// <summary>Without one the particles keep their own.</summary>
    [Authored] private float _rateOverTime = -1;

    /// <summary>Seconds; without them they flow on.</summary>
    [Authored] private float _time = -1;

    protected override void OnEnabled()
    {
        var particles = Get<Particles>()!;
        particles.Emits = true;
        if (_rateOverTime > 0)
            particles.Rate = _rateOverTime;
        if (_time > 0)
            Tween.Delay(_time, this).Then(() => particles.Emits = false);
    }
}
