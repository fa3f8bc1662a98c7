using Engine;
using Match3;

namespace Mirel.App;

/// <summary>Plays the game's sounds by id.</summary>
public sealed partial class AudioManager : MBSingleton<AudioManager>, IBoardSounds
{
    private const string AUDIO_FOLDER = "Audio/";
    private const string eventPrefix = "event:/";
    private const string musicPart = "Part";
    private const string musicBus = "music";
    private const string boardMusic = "event:/music/ML Match-3 Music";

    /// <summary>One file sounds at most once in so many seconds.</summary>
    private const double simultaniousPlayingDelayInSeconds = 0.2;

    private readonly Dictionary<string, double> _simultaneousSoundsCache = [];

    /// <summary>Files below "Audio/".</summary>
    private static readonly Dictionary<SoundEnum, string> _interfaceSounds = new()
    {
        [SoundEnum.OpenWindow] = "windows_appear",
        [SoundEnum.CloseWindow] = "windows_disappear",
    };

    public bool SoundEnabled { get; set; } = true;

    public bool MusicEnabled
    {
        get;
        set
        {
            field = value;
            Game.Current.Audio.Events.BusOf(musicBus).Volume = value ? 1 : 0;
        }
    } = true;

    int IBoardSounds.MusicStage
    {
        get => (int)Game.Current.Audio.Events.GetParameter(musicPart);
        set => Game.Current.Audio.Events.SetParameter(musicPart, value);
    }

    public static void PlaySound(M3SoundEnum sound) => GetInstance()?.PlaySoundMatch3(sound);

    public static void PlaySound(SoundEnum sound) => GetInstance()?.PlayFile(_interfaceSounds[sound]);

    void IBoardSounds.Play(M3SoundEnum sound) => PlaySoundMatch3(sound);

    public void PlaySoundMatch3(M3SoundEnum soundName)
    {
        if (!SoundEnabled)
            return;
        string name = _dictionaryM3Sound.GetValueOrDefault(soundName) ?? $"Match3/{soundName}";
        if (!PlayAudioEvent(name))
            PlayFile(name);
    }

    /// <summary>Plays the board's music from its calm beginning.</summary>
    public void PlayM3Music()
    {
        Game.Current.Audio.Events.SetParameter(musicPart, 0);
        PlayAudioEvent(boardMusic);
    }

    /// <summary>Lets it fade out.</summary>
    public void StopM3Music() => Game.Current.Audio.Events.Stop(musicBus, fade: true);

    protected override void OnCreated()
    {
        foreach (var bank in Assets.GetAll<SoundBank>("banks"))
            Game.Current.Audio.Events.Load(bank);
        BoardSounds.Player = this;
    }

    protected override void OnDestroyed()
    {
        if (BoardSounds.Player == this)
            BoardSounds.Player = new BoardSounds.Silence();
    }

    private void PlayFile(string name)
    {
        if (!SoundEnabled || IsSimultaneousPlaying(name))
            return;
        if (Assets.Get<Sound>(AUDIO_FOLDER + name) is { } sound)
            Game.Current.Audio.Play(sound);
        else
            Log.Error($"There is no sound {name}");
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
