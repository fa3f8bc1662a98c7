namespace Mirel.Audio;

/// <summary>What an effect sounds like, and how far the music steps back for it.</summary>
public sealed class EffectSound : Component
{
    [Authored]
    public Sound? Sound { get; set; }

    [Authored]
    public float MusicVolume { get; set; } = 1;
}
