namespace Kernova.UI;

/// <summary>Lets the particles of its object start anew, a moment after it is switched on.</summary>
[Requires(typeof(Particles))]
public sealed class ParticlesResetter : Component
{
    private const float Pause = 0.1f;

    protected override void OnEnabled()
    {
        var particles = Get<Particles>()!;
        particles.Clear();
        particles.Emits = false;
        Loom.DelayCall(() =>
        {
            if (particles.IsAlive())
                particles.Emits = true;
        }, Pause);
    }
}
