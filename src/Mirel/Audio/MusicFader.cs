/*
 * Moves one source's volume towards the target of the current state, a little each frame, and
 * pauses or stops it only at zero. Requests set a current and a following state;
 * ProcessSoundsFading carries them out and goes idle when nothing follows. To change themes, call
 * ChangeClip and then ask for Play.
 */
namespace Mirel.Audio;

public enum AudioState
{
    Play = 0,
    Stop = 1,
    Pause = 2,
    Mute = 3,
    None = 4,
}

/// <summary>
/// Leads the music from one state to the next without a jump. A new theme waits until the old one has fallen silent.
/// </summary>
internal sealed class MusicFader(AudioSource source)
{
    private const float MUTED_SOUND_VOLUME = 0.4f;

    /// <summary>
    /// The state being approached; None once it is reached and nothing follows.
    /// </summary>
    private AudioState _current = AudioState.None;
    private AudioState _next = AudioState.None;
    /// <summary>
    /// A flag of its own, since the waiting clip may be null for silence.
    /// </summary>
    private bool _isClipWaiting;
    private Sound? _waitingClip;

    public float FullVolume { get; } = source.Volume;

    /// <summary>The theme that is heard, or will be.</summary>
    public Sound? Clip => _isClipWaiting ? _waitingClip : source.Sound;

    public void SwitchAudioSource(AudioState state)
    {
        if (_current == AudioState.None)
            _current = state;
        else if (_next == AudioState.Stop)
            (_current, _next) = (AudioState.Stop, state);
        else
            _next = state == _current ? AudioState.None : state;
    }

    /// <summary>Ends what plays, and puts another theme in its place; none for silence.</summary>
    public void ChangeClip(Sound? clip)
    {
        SwitchAudioSource(AudioState.Stop);
        _isClipWaiting = source.IsPlaying;
        if (_isClipWaiting)
            _waitingClip = clip;
        else
            source.Sound = clip;
    }

    public void ProcessSoundsFading(float seconds)
    {
        if (_current == AudioState.None)
            return;
        if (IsReached())
        {
            (_current, _next) = (_next, AudioState.None);
            if (_isClipWaiting && !source.IsPlaying)
            {
                source.Sound = _waitingClip;
                (_isClipWaiting, _waitingClip) = (false, null);
            }
            return;
        }
        // Only Play and Mute get here with a silent source, as Stop and Pause already count as
        // reached.
        if (!source.IsPlaying)
        {
            if (source.Sound is null)
            {
                (_current, _next) = (_next, AudioState.None);
                return;
            }
            source.Volume = 0;
            source.Play();
        }
        float target = TargetVolume();
        // Volume changes by 1 per second, so a fade from 0.5 to silence takes half a second.
        source.Volume = target < source.Volume
            ? Math.Max(source.Volume - seconds, target)
            : Math.Min(source.Volume + seconds, target);
        if (source.Volume > 0)
            return;
        if (_current == AudioState.Pause)
            source.Pause();
        else if (_current == AudioState.Stop)
            source.Stop();
    }

    private float TargetVolume() => _current switch
    {
        AudioState.Play => FullVolume,
        AudioState.Mute => FullVolume * MUTED_SOUND_VOLUME,
        _ => 0,
    };

    /// <summary>
    /// Exact equality works because each step is clamped to the target itself.
    /// </summary>
    private bool IsReached() => _current is AudioState.Stop or AudioState.Pause
        ? !source.IsPlaying
        : source.IsPlaying && source.Volume == TargetVolume();
}
