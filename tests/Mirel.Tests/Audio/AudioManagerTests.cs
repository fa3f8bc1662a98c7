using System.Text.RegularExpressions;
using Kernova.Connection;
using Match3;
using Microsoft.Extensions.DependencyInjection;

namespace Mirel.Tests.Audio;

public sealed class AudioManagerTests : IDisposable
{
    private const string House = "ambient_house", Mill = "ambient_mill";

    /// <summary>A fifth of a second.</summary>
    private static readonly byte[] Mp3 = Convert.FromBase64String(
        "/+MYxAAMEJLhuUMAAqkE7baAHd3d3c0RERET/d//3DgYGBizMiAEHZPiAEJTlA/wcdlAf1g4c0A/wI7n+hWAACgQCgAAAGRe/+MYxAoPmPrRGZMoACaMf8xLpkTX+MsTIB"
        + "6A1VQAVUSEzA3LK4iHQ6Yxv/wFAEARIPB4RDv+EgaEoSBr/xKEgaKq//6XPc/A/+MYxAYNGM4sAZdQAMB6DyANp3qiAMQiCcIGBGCNIGZ2YGIGEchOMDBSxIgDKIMKQDA+"
        + "QiqCF8DreEb1///feajM1K41///M/+MYxAwOoSrAAZk4AOvlEYhDrpfETX/ith9DoofNkaGSCzP/0Y892AcC0KERsP/5n84dKMFSv/sCqGD1w+fPo13qtVsaV6yv/+MYxA"
        + "wP+NpsAc8YAWjEhyHMsiuQ5RTn6LaIahS5NFQxfBOU0Y5+mihsWErlc+1CfPt5q9riCsBRwUdiC9Ffl+RMQU1Fqqqq");

    private readonly Game _game = new();
    private readonly ServiceProvider _services = GameServices.Start();

    private static AudioManager Audio => AudioManager.Instance;

    /// <summary>What can be heard, by the names of the files.</summary>
    private string Heard => string.Join(", ", _game.Audio.Voices.Where(static v => v is { IsDone: false, IsPaused: false, Volume: > 0 })
        .Select(static v => Path.GetFileName(v.Sound.Name)).Order());

    public void Dispose()
    {
        _services.Dispose();
        _game.Dispose();
    }

    [Fact]
    public void The_theme_asked_for_last_plays()
    {
        Play(House);
        Assert.Equal(House, Heard);

        Audio.PlayMusic(Mill);
        Step(0.1f);
        Audio.PlayMusic(House);
        Step(3);
        Assert.Equal(House, Heard);

        Audio.StopMusic();
        Step(0.1f);
        Audio.PlayMusic(House);
        Step(3);
        Assert.Equal(House, Heard);

        Audio.PlayMusic(Mill);
        Audio.StopMusic();
        Step(3);
        Assert.Equal("", Heard);
    }

    [Fact]
    public void A_level_has_its_own_music_and_gives_the_theme_back()
    {
        Play(House);
        Audio.StopCurrentAndPlayM3Music();
        Step(3);
        Assert.Equal("board-1", Heard);
        Audio.SetM3MusicParam(2);
        Step(3);
        Assert.Equal("board-3", Heard);
        Audio.StopM3Music();
        Audio.StopCurrentAndPlayM3Music();
        Step(3);
        Assert.Equal("board_mill-1", Heard);
        Audio.StopM3Music();
        AudioManager.PlaySound(SoundEnum.Win);
        Step(3);
        Assert.Equal("win", Heard);
        Audio.PlayMusicAfterM3();
        Step(3);
        Assert.Equal(House, Heard);
    }

    [Fact]
    public void What_the_game_does_not_have_comes_from_the_content_server_once()
    {
        using var server = new RawServer();
        server.On("connection", "cdn_avaliable");
        server.On("music/far.mp3", static (_, stream) => stream.WriteAsync(RawServer.Page(Mp3)).AsTask());
        (ConnectionFacade.Settings.CheckFileRepoURL, LoadAudioClipCommand.AUDIO_URL) = (server.Address, server.Address);
        var check = new CheckInternetCommand();
        check.Execute();
        Until(() => check.Complete);
        for (int visit = 0; visit < 2; visit++)
        {
            Audio.PlayMusic("far");
            Until(() => Heard == "far");
            Audio.PlayMusic(House);
            Until(() => Heard == House);
        }
        LoadAudioClipCommand.AUDIO_URL = "";
        Assert.Single(server.Requests, static request => request.Contains("far.mp3"));
    }

    [Fact]
    public void A_bus_can_be_turned_down_and_paused()
    {
        Audio.StopCurrentAndPlayM3Music();
        Step(3);
        float full = _game.Audio.Voices.Max(static voice => voice.Volume);
        AudioEventWrapper.SetVolume("music", 0.5f);
        Step(0.1f);
        Assert.Equal(full / 2, _game.Audio.Voices.Max(static voice => voice.Volume), 0.001f);
        AudioEventWrapper.SetPause("music", true);
        Step(0.1f);
        Assert.Equal((0.5f, true, ""), (AudioEventWrapper.GetVolume("music"), AudioEventWrapper.GetPause("music"), Heard));
    }

    [Fact]
    public void Downloaded_themes_play_and_damaged_ones_are_deleted()
    {
        string folder = Directory.CreateDirectory(Path.Combine(Storage.DataFolder, "music")).FullName;
        string whole = Path.Combine(folder, "whole.mp3"), damaged = Path.Combine(folder, "damaged.mp3");
        File.WriteAllBytes(whole, Mp3);
        File.WriteAllText(damaged, "<html>Not found</html>");
        Audio.PlayMusic("whole");
        Until(() => Heard == "whole");
        Audio.PlayMusic("damaged");
        Until(() => !File.Exists(damaged));
        Assert.True(File.Exists(whole));
    }

    [Fact]
    public void Switches_silence_what_plays()
    {
        Play(House);
        Audio.ToggleLoopSound(SoundEnum.LuckyWheelLoop, isOn: true);
        AudioManager.PlaySound(M3SoundEnum.SwapBack);
        AudioManager.PlaySoundInterruptable(M3SoundEnum.CollectMask);
        Audio.PlaySound("mended");
        Step(0.02f);
        Assert.Equal($"{House}, collect_mask, luckywheel_loop, m3_move_false, mended", Heard);
        Audio.SoundEnabled = false;
        AudioManager.PlaySound(SoundEnum.Buy);
        Assert.Equal(House, Heard);
        Audio.MusicEnabled = false;
        Step(2);
        Assert.Equal("", Heard);
        Audio.PlayMusic(Mill);
        Step(2);
        Audio.MusicEnabled = true;
        Step(2);
        Assert.Equal(Mill, Heard);
    }

    [Fact]
    public void Muted_music_comes_back_to_its_full_volume()
    {
        Play(House);
        float full = Audio.MusicSource.Volume;
        Audio.MuteMusic(true);
        Step(2);
        Assert.Equal(full * 0.4f, Audio.MusicSource.Volume, 0.001f);
        Audio.Init();
        Audio.MuteMusic(false);
        Step(2);
        Assert.Equal(full, Audio.MusicSource.Volume, 0.001f);
    }

    [Fact]
    public void One_file_sounds_once_in_a_fifth_of_a_second()
    {
        AudioManager.PlaySound(SoundEnum.LevelUp);
        Step(0.1f);
        AudioManager.PlaySound(SoundEnum.QLAutoStart);
        Assert.Equal("level_up", Heard);
        Step(0.15f);
        AudioManager.PlaySound(SoundEnum.LevelUp);
        Assert.Equal("level_up, level_up", Heard);
    }

    [Fact]
    public void Every_sound_of_the_game_exists()
    {
        var faults = new List<string>();
        EngineLog.Written += Hear;
        foreach (var sound in Enum.GetValues<SoundEnum>().Where(static s => s >= SoundEnum.RewardPickup))
        {
            if (sound is SoundEnum.ItemDrop or SoundEnum.ExpDrop)
                Audio.PlaySoundDrop(sound);
            else
                AudioManager.PlaySound(sound);
        }
        foreach (var sound in Enum.GetValues<M3SoundEnum>())
            AudioManager.PlaySound(sound);
        EngineLog.Written -= Hear;
        Assert.Empty(faults);

        void Hear(LogEntry entry)
        {
            if (entry.IsFault())
                faults.Add(entry.Text);
        }
    }

    /// <summary>They are named as mere texts, so nothing else would miss them.</summary>
    [Theory]
    [InlineData("content/objects", "\"sound\": \"([^\"]+)\"", "Audio/")]
    [InlineData("content/objects", "\"sounds\": { (?:\"\\w+\": \"([^\"]+)\",? )+", "Audio/")]
    [InlineData("content/configs/scripts", "\"Sfx\": { \"Name\": \"([^\"]+)\"", "Audio/")]
    [InlineData("content/configs/scripts", "\"SwitchMusic\": { \"Name\": \"(?!no_music)([^\"]+)\"", "Audio/music/")]
    public void Things_and_scripts_are_heard(string folder, string pattern, string sounds)
    {
        string[] names = [.. Directory.GetFiles(SourceTree.Path(folder), "*.json", SearchOption.AllDirectories)
            .SelectMany(file => Regex.Matches(File.ReadAllText(file), pattern)).SelectMany(static match => match.Groups[1].Captures).Select(static name => name.Value).Distinct()];
        Assert.NotEmpty(names);
        Assert.All(names, name => Assert.NotNull(Assets.Get<Sound>(sounds + name)));
    }

    [Fact]
    public void Music_goes_round_without_a_seam()
    {
        var playing = new List<(Sound Music, Mixer Mixer)>();
        foreach (var music in Assets.GetAll<Sound>("Audio/music").Concat(Assets.GetAll<Sound>("music")))
        {
            playing.Add((music, _game.Audio.Mixer = new Mixer()));
            _game.Audio.Play(music, loops: true);
        }
        Assert.NotEmpty(playing);
        // A quarter of an hour to hear.
        string[] clicking = [.. playing.AsParallel().Where(static heard => ClicksAtItsSeam(heard.Music, heard.Mixer)).Select(static heard => heard.Music.Name)];
        Assert.Empty(clicking);
    }

    private static bool ClicksAtItsSeam(Sound music, Mixer mixer)
    {
        float[] heard = new float[(int)((music.Length + 0.2f) * Mixer.Rate) * 2];
        for (int i = 0; i < heard.Length; i += 4096)
            mixer.Read(heard.AsSpan(i, Math.Min(4096, heard.Length - i)));
        // The mixer hears everything a few milliseconds ahead.
        int seam = (int)(music.Length * Mixer.Rate) + 256;
        int near = Mixer.Rate / 10;
        return LargestStep(heard, seam - 8, seam + 8) > Math.Max(LargestStep(heard, seam - near, seam - 8), LargestStep(heard, seam + 8, seam + near));
    }

    private static float LargestStep(float[] samples, int from, int to)
    {
        float largest = 0;
        for (int i = from * 2; i < to * 2; i++)
            largest = Math.Max(largest, Math.Abs(samples[i + 2] - samples[i]));
        return largest;
    }

    private void Play(string theme)
    {
        Audio.PlayMusic(theme);
        Step(3);
    }

    /// <summary>Files are read on other threads.</summary>
    private void Until(Func<bool> isDone) => Patience.Until(isDone, () => Step(0.05f));

    private void Step(float seconds)
    {
        for (float passed = 0; passed < seconds; passed += 0.05f)
            _game.Step(Math.Min(0.05f, seconds - passed));
    }
}
