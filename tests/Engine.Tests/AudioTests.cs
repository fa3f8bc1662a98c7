namespace EngineTests;

public class AudioTests
{
    private static Sound Silence(float seconds, string name = "silence") => new(new float[(int)(seconds * 1000)], 1, 1000, name);

    [Fact]
    public void Sources_keep_time_without_speakers()
    {
        using var game = new Game();
        var source = new SceneObject("Source").Add<AudioSource>();
        source.Sound = Silence(0.5f);
        source.Volume = 0.4f;
        Assert.Equal(0.4f, source.Volume);
        source.Play();
        Step(0.3f);
        source.Pause();
        Step(0.3f);
        Assert.False(source.IsPlaying);
        source.Play();
        Assert.True(source.IsPlaying);
        Assert.Equal(0.3f, source.Time, 0.001f);
        Step(0.3f);
        Assert.False(source.IsPlaying);
        source.Loops = true;
        source.Play();
        Step(0.7f);
        Assert.Equal(0.2f, source.Time, 0.001f);
        source.Owner.Active = false;
        Assert.False(source.IsPlaying);

        void Step(float seconds)
        {
            Time.Scale = 0;
            game.Step(seconds);
        }
    }

    [Fact]
    public void Events_follow_their_bus_and_the_music_its_parameter()
    {
        using var game = new Game();
        var events = game.Audio.Events;
        events.Load(SoundBank.Read("""
            { "board": { "parts": ["calm", "busy"], "loop": true, "blend": 0.2, "fadeOut": 0.2 }, "jingle": { "sounds": ["win"], "volume": 0.5 } }
            """, "music", name => Silence(0.35f, name)));
        Assert.Throws<NoSuchSoundEventException>(() => events.Start("nothing"));
        events.BusOf("music").IsPaused = true;
        events.Start("board");
        events.Start("jingle");
        game.Step(0.1f);
        Assert.Equal("calm 1 0, busy 0 0, win 0.5 0", Voices());
        events.BusOf("music").IsPaused = false;
        events.SetParameter("Part", 1);
        game.Step(0.1f);
        Assert.Equal("calm 0.5 0.1, busy 0.5 0.1, win 0.5 0.1", Voices());
        game.Step(0.1f);
        events.Stop("music", fade: true);
        game.Step(0.1f);
        Assert.Equal("calm 0 0.3, busy 0.5 0.3", Voices());
        game.Step(0.2f);
        Assert.Equal("", Voices());

        string Voices() => string.Join(", ", game.Audio.Voices.Where(v => !v.IsDone).Select(v => $"{v.Sound} {v.Volume:0.##} {v.Time:0.#}"));
    }
}
