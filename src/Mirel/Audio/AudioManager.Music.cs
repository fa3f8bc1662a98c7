using Match3;

namespace Mirel.Audio;

/// <summary>Themes of places and of the intro, and the music of levels, which takes their place for a while.</summary>
public sealed partial class AudioManager
{
    private const float MUSIC_VOLUME_CHANGE_DURATION = 0.5f;
    private const float ThemeVolume = 0.85f;
    private const string PartParameter = "Part";
    private const string MusicBus = "music";
    private const string JingleBus = "jingle";
    private const string Events = "event:/";
    private const string UsualLevelTheme = "music/ML Match-3 Music";

    private MusicFader _music = null!;
    private Sound? _cachedMusic;
    private string? _currentTheme;
    private int _levelsHeard;
    private string? _musicBeforeM3;
    private Tween _volumeTween;

    /// <summary>Counts what has been asked of the music, so that a theme that arrives late does not replace a newer wish.</summary>
    private int _musicRequests;

    public AudioSource MusicSource { get; private set; } = null!;

    int IBoardSounds.MusicStage { get => (int)GetM3MusicParam(); set => SetM3MusicParam(value); }

    public string? GetCurrentTheme() => _currentTheme;

    /// <summary>Fades to a theme, which may have to be fetched first.</summary>
    public void PlayMusic(string theme)
    {
        _currentTheme = theme;
        int request = ++_musicRequests;
        if (_cachedMusic?.Name == theme)
        {
            PlayCachedMusic();
            return;
        }
        var load = LoadAudioClipCommand.GetMusic(theme);
        load.AddCompleteHandler(_ =>
        {
            if (!load.Success || request != _musicRequests || !this.IsAlive())
                return;
            _cachedMusic = load.Clip;
            PlayCachedMusic();
        });
        load.Execute();
    }

    /// <summary>Keeps a theme that was loaded ahead.</summary>
    public void CacheMusic(Sound? clip) => _cachedMusic = clip;

    public void PlayCachedMusic()
    {
        if (_cachedMusic is not { } clip)
        {
            BugTrack.NotifyError(BugData.Get(this).Add("Try to play cached music, but clip == null!"));
            return;
        }
        if (_music.Clip?.Name == clip.Name)
            return;
        _music.ChangeClip(clip);
        if (MusicEnabled)
            _music.SwitchAudioSource(AudioState.Play);
    }

    public void StopMusic()
    {
        _musicRequests++;
        _music.ChangeClip(null);
    }

    /// <summary>Turns the music down while somebody speaks.</summary>
    public void MuteMusic(bool mute)
    {
        if (MusicEnabled)
            _music.SwitchAudioSource(mute ? AudioState.Mute : AudioState.Play);
    }

    /// <param name="vol">A share of the full volume.</param>
    public void ChangeMusicVolume(float vol)
    {
        _volumeTween.Cancel();
        float target = _music.FullVolume * vol;
        if (MusicSource.Volume != target)
            _volumeTween = Tween.Value(MusicSource, MusicSource.Volume, target, MUSIC_VOLUME_CHANGE_DURATION, SetMusicVolume).InRealTime();
    }

    /// <summary>Comes before the configs of updates are in place.</summary>
    public void PlayComixIntro()
    {
        var settings = SaveFacade.MiscInfo.Settings;
        (SoundEnabled, MusicEnabled) = (settings?.Sound ?? true, settings?.Music ?? true);
        if (ConfigManager.GetConfigWithoutCheck<JConfigAudio>(JConfigAudio.CONFIG_PATH)?.IntroComix is { Length: > 0 } theme)
            PlayMusic(theme);
    }

    public void StopCurrentAndPlayM3Music()
    {
        // One level can follow another without the place in between.
        (_musicBeforeM3, _currentTheme) = (_currentTheme ?? _musicBeforeM3, null);
        StopMusic();
        PlayM3Music();
    }

    /// <summary>Plays the board's next theme from its calm beginning.</summary>
    public void PlayM3Music()
    {
        StopM3Music();
        SetM3MusicParam(0);
        var themes = AudioConfig.Levels;
        AudioEventWrapper.TrySendEvent(Events + (themes.Count == 0 ? UsualLevelTheme : themes[_levelsHeard++ % themes.Count]));
    }

    /// <summary>The player stands before the gates of a place.</summary>
    public void PlayTitle()
    {
        if (AudioConfig.Title is { Length: > 0 } theme)
            PlayMusic(theme);
    }

    /// <summary>Lets it fade out, and what the last win or loss still sounds like.</summary>
    public void StopM3Music()
    {
        AudioEventWrapper.Stop(MusicBus, fade: true);
        AudioEventWrapper.Stop(JingleBus, fade: true);
    }

    /// <summary>Goes back to the theme that the level has interrupted.</summary>
    public void PlayMusicAfterM3()
    {
        StopM3Music();
        if (_musicBeforeM3.IsFilled())
            PlayMusic(_musicBeforeM3);
        _musicBeforeM3 = null;
    }

    /// <summary>How tense the level's music is: 0 to 2.</summary>
    public void SetM3MusicParam(int value) => AudioEventWrapper.SetParamValue(PartParameter, value);

    public float GetM3MusicParam() => AudioEventWrapper.GetParamValue(PartParameter);

    private void SetMusicVolume(float vol) => MusicSource.Volume = vol;
}
