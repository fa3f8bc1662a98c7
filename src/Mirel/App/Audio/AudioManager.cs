using Engine;

namespace Mirel.App;

/// <summary>Plays the game's sounds by id.</summary>
public sealed partial class AudioManager : MBSingleton<AudioManager>
{
    private const string AUDIO_FOLDER = "Audio/";
    private const string eventPrefix = "event:/";

    /// <summary>One file sounds at most once in so many seconds.</summary>
    private const double simultaniousPlayingDelayInSeconds = 0.2;

    private readonly Dictionary<string, double> _simultaneousSoundsCache = [];

    public bool SoundEnabled { get; set; } = true;

    public static void PlaySound(M3SoundEnum sound)
    {
        if (GetInstance() is { } manager)
            manager.PlaySoundMatch3(sound);
    }

    public void PlaySoundMatch3(M3SoundEnum soundName)
    {
        if (!SoundEnabled)
            return;
        string name = _dictionaryM3Sound.GetValueOrDefault(soundName) ?? $"Match3/{soundName}";
        if (PlayAudioEvent(name) || IsSimultaneousPlaying(name))
            return;
        if (Assets.Get<Sound>(AUDIO_FOLDER + name) is { } sound)
            Game.Current.Audio.Play(sound);
        else
            Log.Error($"There is no sound {name}");
    }

    protected override void OnCreated()
    {
        if (Assets.Get<SoundBank>("banks/sound") is { } bank)
            Game.Current.Audio.Events.Load(bank);
    }

    /// <returns>False when the name is none of an event.</returns>
    private static bool PlayAudioEvent(string eventName)
    {
        if (!eventName.StartsWith(eventPrefix, StringComparison.Ordinal))
            return false;
        try
        {
            Game.Current.Audio.Events.Start(eventName[eventPrefix.Length..]);
            return true;
        }
        catch (NoSuchSoundEventException e)
        {
            Log.Exception(e);
            return false;
        }
    }

    private bool IsSimultaneousPlaying(string sound)
    {
        double now = Time.RealNow;
        if (_simultaneousSoundsCache.TryGetValue(sound, out double last) && now - last < simultaniousPlayingDelayInSeconds)
            return true;
        _simultaneousSoundsCache[sound] = now;
        return false;
    }
}
