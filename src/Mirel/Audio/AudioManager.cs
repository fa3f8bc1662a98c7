/*
 * Turns requests for sound into an event of a loaded bank or a clip played on one of a few shared
 * sources. Table and board sounds try the bank first and fall back to a file under Audio/; drop,
 * looped and interruptible sounds go straight to the file. OnCreated builds the sources and the
 * music fader, which both switches need, so it has to run before Init applies the config and the
 * player's choice. OnFrame then moves the music fade on and takes back interruptible sources that
 * have ended.
 */
using Match3;

namespace Mirel.Audio;

/// <summary>
/// Through this the whole game is heard: sounds by id, by file name or as they are, one music theme at a time, and the
/// music of a level. The player's two switches count everywhere.
/// </summary>
public sealed partial class AudioManager : MBSingleton<AudioManager>, IBoardSounds
{
    private const string AUDIO_FOLDER = "Audio/";

    /// <summary>One file sounds at most once in so many seconds.</summary>
    private const double ShortestRepeat = 0.2;

    /// <summary>
    /// Filled only by clips that PlaySound(string) had to load through a command, under the name it
    /// was asked for.
    /// </summary>
    private readonly Dictionary<string, Sound> _soundCache = [];
    /// <summary>
    /// When each file name was last let through, in seconds of Time.RealNow.
    /// </summary>
    private readonly Dictionary<string, double> _simultaneousSoundsCache = [];
    /// <summary>
    /// One source per clip. A source is either here or among the free ones, and Release moves it
    /// over.
    /// </summary>
    private readonly Dictionary<Sound, AudioSource> _playingInterruptableSources = [];
    private readonly Stack<AudioSource> _freeInterruptableSources = [];

    public AudioSource DropSource { get; private set; } = null!;

    /// <summary>
    /// Shared by table sounds, sounds by name, single clips and the loop, so stopping the loop
    /// stops this source for all of them.
    /// </summary>
    public AudioSource CommonSource { get; private set; } = null!;

    public AudioSource M3EfxSource { get; private set; } = null!;

    /// <summary>
    /// Has no bank names in its list, so neither switch pauses or stops anything through it.
    /// </summary>
    public BankLoader MasterBankLoader { get; } = new([]);

    public BankLoader MusicBankLoader { get; } = new(["music"]);

    public BankLoader SoundBankLoader { get; } = new(["sound", "jingle"]);

    public static JConfigAudio AudioConfig => ConfigManager.GetConfigOrDefault<JConfigAudio>(JConfigAudio.CONFIG_PATH);

    /// <summary>Off until <see cref="Init"/> or the intro has read the player's choice.</summary>
    public bool SoundEnabled
    {
        get;
        set
        {
            field = value;
            // Needs the sources from OnCreated when the value is false.
            if (!value)
                StopSounds();
            foreach (string bank in SoundBankLoader.Banks)
            {
                // Stopped as well as paused, so that switching sounds on again doesn't bring back
                // the rest of an old one.
                if (!value)
                    AudioEventWrapper.Stop(bank, fade: false);
                AudioEventWrapper.SetPause(bank, !value);
            }
        }
    }

    /// <summary>Off until <see cref="Init"/> or the intro has read the player's choice.</summary>
    public bool MusicEnabled
    {
        get;
        set
        {
            field = value;
            // The fader lowers the volume over the coming frames before it pauses the source,
            // while the banks below are paused at once.
            _music.SwitchAudioSource(value ? AudioState.Play : AudioState.Pause);
            foreach (string bank in MusicBankLoader.Banks)
                AudioEventWrapper.SetPause(bank, !value);
        }
    }

    public void Init()
    {
        // Goes first because both paths below may return or end with sounds enabled, and the table
        // should hold the replacements by then.
        SetAudioFromConfig();
        if (SaveFacade.MiscInfo.Settings is { } settings)
        {
            (SoundEnabled, MusicEnabled) = (settings.Sound, settings.Music);
            return;
        }
        (SoundEnabled, MusicEnabled) = (true, true);
        // Reached only when no settings are saved: both switches start on, and that choice is
        // written down.
        SaveFacade.MiscInfo.SaveMusic(isOn: true);
        SaveFacade.MiscInfo.SaveSound(isOn: true);
    }

    public static void PlaySound(M3SoundEnum sound) => GetInstance()?.PlaySoundMatch3(sound);

    public static void PlaySound(SoundEnum soundName) => GetInstance()?.PlayFromTable(soundName);

    /// <summary>Lets somebody be heard who begins to speak. Some have phrases of their own for a mood.</summary>
    public static void PlayVoice(string person, string mood = "")
    {
        if (GetInstance() is not { SoundEnabled: true })
            return;
        // With "anna" and "sad" the event ending in voices/anna_sad is tried first, then
        // voices/anna. Without either, nothing is played or logged.
        string voice = Events + "voices/" + person, inMood = $"{voice}_{mood}";
        if (AudioEventWrapper.HasEvent(inMood))
            AudioEventWrapper.TrySendEvent(inMood);
        else if (AudioEventWrapper.HasEvent(voice))
            AudioEventWrapper.TrySendEvent(voice);
    }

    /// <summary>Stays silent while calls of one sequence follow each other by less than a second.</summary>
    public static void PlayFirstSoundInSequence(int sequenceId, M3SoundEnum sound)
    {
        // Each call restarts the countdown, even with sounds off. Calls at 0, 0.8 and 1.6 seconds
        // let only the first through, though the third comes more than a second after it.
        if (AudioSequencer.Instance.IsStartingSequence(sequenceId))
            PlaySound(sound);
    }

    public void PlaySoundMatch3(M3SoundEnum soundName)
    {
        // An event that the bank accepts ends the call here, so the limit on quick repeats applies
        // only to files.
        if (!SoundEnabled || (_dictionaryM3Sound.TryGetValue(soundName, out string? entry) && AudioEventWrapper.TrySendEvent(entry)))
            return;
        if (GetM3Clip(soundName) is { } clip)
            M3EfxSource.PlayOnce(clip);
    }

    /// <summary>
    /// Has a table and a source of its own, and doesn't ask the banks.
    /// </summary>
    public void PlaySoundDrop(SoundEnum soundName)
    {
        if (SoundEnabled && FindEntry(_dictionaryDrop, soundName, "drop sound dict") is { } entry && GetGuarded(entry) is { } clip)
            DropSource.PlayOnce(clip);
    }

    /// <summary>Plays a file by its name, built in or from the content server, as soon as it is there.</summary>
    public void PlaySound(string soundName)
    {
        if (!SoundEnabled)
            return;
        if ((_soundCache.GetValueOrDefault(soundName) ?? Assets.Get<Sound>(AUDIO_FOLDER + soundName)) is { } known)
        {
            CommonSource.PlayOnce(known);
            return;
        }
        var load = LoadAudioClipCommand.GetSound(soundName);
        // The manager may be destroyed while the file loads, and a load can succeed without a
        // clip; the handler checks both.
        load.AddCompleteHandler(_ =>
        {
            if (load.Clip is not { } clip || !this.IsAlive())
                return;
            // Two requests for one name can share a command, and then both handlers arrive here
            // with the same key; Add would throw for the second.
            _soundCache.TryAdd(clip.Name, clip);
            CommonSource.PlayOnce(clip);
        });
        load.Execute();
    }

    public void PlayAudioClip(Sound? clip, float volume = 1)
    {
        if (SoundEnabled && clip is not null)
            CommonSource.PlayOnce(clip, volume);
    }

    public void ToggleLoopSound(SoundEnum soundName, bool isOn)
    {
        // Switching off needs no work here while sounds are disabled, as StopSounds has already
        // stopped the source.
        if (!SoundEnabled)
            return;
        if (!isOn)
        {
            CommonSource.Stop();
        }
        else if (FindEntry(_dictionarySound, soundName, "sound dict") is { } entry && GetGuarded(entry) is { } clip)
        {
            (CommonSource.Sound, CommonSource.Loops) = (clip, true);
            CommonSource.Play();
        }
    }

    /// <summary>Plays a file of the board so that <see cref="StopSound"/> can end it. A repeat starts it anew.</summary>
    public static void PlaySoundInterruptable(M3SoundEnum sound)
    {
        // A repeat within 0.2 seconds gets no clip and returns here, so it doesn't restart the
        // sound.
        if (GetInstance() is not { SoundEnabled: true } manager || manager.GetM3Clip(sound) is not { } clip)
            return;
        if (!manager._playingInterruptableSources.TryGetValue(clip, out var source))
        {
            // Sources are reused before a new one is added, so their number grows only to the most
            // clips held at one time.
            source = manager._freeInterruptableSources.TryPop(out var free) ? free : manager.Owner.Add<AudioSource>();
            source.Sound = clip;
            manager._playingInterruptableSources.Add(clip, source);
        }
        source.Play();
    }

    public static void StopSound(M3SoundEnum sound) => GetInstance()?.StopSoundMatch3(sound);

    public void StopSoundMatch3(M3SoundEnum soundName)
    {
        // Fetches the clip directly, because GetM3Clip would return null for a sound started less
        // than 0.2 seconds ago and would otherwise count this as a play.
        if (_dictionaryM3Sound.TryGetValue(soundName, out string? entry) && Assets.Get<Sound>(AUDIO_FOLDER + entry) is { } clip
            && _playingInterruptableSources.TryGetValue(clip, out var source))
        {
            Release(clip, source);
        }
    }

    void IBoardSounds.Play(M3SoundEnum sound) => PlaySoundMatch3(sound);

    protected override void OnCreated()
    {
        DropSource = Owner.Add<AudioSource>();
        CommonSource = Owner.Add<AudioSource>();
        M3EfxSource = Owner.Add<AudioSource>();
        MusicSource = Owner.Add<AudioSource>();
        MusicSource.Loops = true;
        // Must be set before the fader is created, which takes the volume it finds as its full
        // volume.
        MusicSource.Volume = ThemeVolume;
        _music = new MusicFader(MusicSource);
        BoardSounds.Player = this;
        // Paired with the removal in OnDestroyed; otherwise the event would keep a destroyed
        // manager reachable.
        Button.AnyClicked += PlayClick;
    }

    protected override void OnFrame()
    {
        _music.ProcessSoundsFading(Time.RealDelta);
        // Release removes entries during this loop. A Dictionary allows Remove while it is
        // enumerated, but adding an entry would make the loop throw.
        foreach (var (clip, source) in _playingInterruptableSources)
        {
            if (!source.IsPlaying)
                Release(clip, source);
        }
    }

    protected override void OnDestroyed()
    {
        Button.AnyClicked -= PlayClick;
        // Leaves the board alone if another player has taken over in the meantime.
        if (BoardSounds.Player == this)
            BoardSounds.Player = new BoardSounds.Silence();
    }

    private static void PlayClick() => PlaySound(SoundEnum.ButtonClick);

    private void PlayFromTable(SoundEnum soundName)
    {
        // The order matters: NoSound and disabled sounds leave before FindEntry can log an error,
        // and the file is used only if the bank refuses the entry.
        if (soundName == SoundEnum.NoSound || !SoundEnabled
            || FindEntry(_dictionarySound, soundName, "sound dict") is not { } entry || AudioEventWrapper.TrySendEvent(entry))
        {
            return;
        }
        if (GetGuarded(entry) is { } clip)
            CommonSource.PlayOnce(clip);
    }

    private void SetAudioFromConfig()
    {
        var config = AudioConfig;
        Replace(SoundEnum.Congratulation, config.Congratulation);
        Replace(SoundEnum.LevelUp, config.LevelUp);
        Replace(SoundEnum.QLAutoStart, config.QuestLineAutoStart);
        Replace(SoundEnum.AdsStart, config.AdsStart);
        Replace(SoundEnum.AdsReward, config.AdsReward);

        void Replace(SoundEnum sound, string? entry)
        {
            // A missing or empty config value keeps the usual sound.
            if (entry.IsFilled())
                _dictionarySound[sound] = entry;
        }
    }

    private void StopSounds()
    {
        DropSource.Stop();
        CommonSource.Stop();
        M3EfxSource.Stop();
        foreach (var (clip, source) in _playingInterruptableSources)
            Release(clip, source);
    }

    /// <summary>
    /// Call it only for a pair that is in the playing table; otherwise the source could land on the
    /// free stack twice and be given to two clips.
    /// </summary>
    private void Release(Sound clip, AudioSource source)
    {
        source.Sound = null;
        _freeInterruptableSources.Push(source);
        _playingInterruptableSources.Remove(clip);
    }

    private static string? FindEntry(Dictionary<SoundEnum, string> table, SoundEnum soundName, string tableName)
    {
        // An unknown sound is logged with the whole table and gives null, which callers take as
        // silence.
        if (!table.TryGetValue(soundName, out string? entry))
            Log.Error($"Sound {soundName} not found in {tableName} {table.ToDebugString()}");
        return entry;
    }

    /// <summary>Null also when it has just been played.</summary>
    private Sound? GetM3Clip(M3SoundEnum sound) => GetGuarded(_dictionaryM3Sound.GetValueOrDefault(sound) ?? $"Match3/{sound}");

    /// <summary>
    /// The time is noted before the file is looked up, so a missing file is also reported at most
    /// once in 0.2 seconds.
    /// </summary>
    private Sound? GetGuarded(string name) => IsSimultaneousPlaying(name) ? null : GetSound(name);

    private Sound? GetSound(string name)
    {
        var clip = Assets.Get<Sound>(AUDIO_FOLDER + name);
        if (clip is null)
            Log.Error(this, "Audioclip not found:", name);
        return clip;
    }

    /// <summary>
    /// Looks at times, not at sources, and notes the time when it answers false. After a play at
    /// 10.0, a request at 10.15 is refused without moving the mark, so one at 10.25 passes.
    /// </summary>
    private bool IsSimultaneousPlaying(string sound)
    {
        double now = Time.RealNow;
        if (_simultaneousSoundsCache.TryGetValue(sound, out double last) && now - last < ShortestRepeat)
            return true;
        _simultaneousSoundsCache[sound] = now;
        return false;
    }
}
