namespace Mirel.Audio;

/// <summary>Lets a clip be heard at its moments.</summary>
public sealed class ClipSound : Component
{
    [Authored] private Sound _sound;

    /// <summary>Called by the clip.</summary>
    public void PlaySound(float volume) => AudioManager.GetInstance()?.PlayAudioClip(_sound, volume);
}
