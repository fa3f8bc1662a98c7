namespace Kernova.UI;

/// <summary>How long an effect over the whole screen lasts.</summary>
public sealed class EffectLifetime : Component
{
    /// <summary>In seconds.</summary>
    [Authored]
    public float Lifetime { get; private set; }
}
