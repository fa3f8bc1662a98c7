/*
 * Hands one value on to two authored lists, skipping entries that are no longer alive, so that
 * losing one does not stop the rest.
 */
namespace Kernova.UI;

/// <summary>Particles and trails that are switched together.</summary>
public sealed class ParticlesComponent : Component
{
    [Authored] private List<Particles> _particles = [];
    [Authored] private List<TrailRenderer> _trails = [];

    public void ToggleEmission(bool emits)
    {
        foreach (var particles in _particles)
        {
            if (particles.IsAlive())
                particles.Emits = emits;
        }
    }

    public void SetSimulationSpeed(float speed)
    {
        foreach (var particles in _particles)
        {
            if (particles.IsAlive())
                particles.SimulationSpeed = speed;
        }
    }

    /// <summary>
    /// ToggleEmission does not touch the trails, so switching off the whole effect takes both
    /// calls.
    /// </summary>
    public void ToggleTrails(bool isShown)
    {
        foreach (var trail in _trails)
        {
            if (trail.IsAlive())
                trail.Enabled = isShown;
        }
    }
}
