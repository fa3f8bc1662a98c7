namespace EngineTests;

public sealed class MixerTests : IDisposable
{
    private const float Pitch = 420;

    /// <summary>The largest step from sample to sample of a tone at volume 1.</summary>
    private const float ToneStep = 2 * MathF.PI * Pitch / Mixer.Rate;

    private readonly Game _game = new();
    private readonly Mixer _mixer = new();

    public MixerTests() => _game.Audio.Mixer = _mixer;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Many_loud_sounds_are_turned_down_and_never_cut()
    {
        for (int i = 0; i < 20; i++)
            _game.Audio.Play(Tone(seconds: 0.5f, volume: 0.9f));
        float[] heard = Listen(0.6f);
        Assert.InRange(heard.Max(MathF.Abs), 0.9f, 1f);
        Assert.True(LargestStep(heard) < 2 * ToneStep);
        _game.Audio.Play(Tone(seconds: 0.5f, volume: 0.5f));
        Assert.Equal(0.5f, Listen(0.5f).Max(MathF.Abs), 0.01f);
    }

    [Fact]
    public void Nothing_clicks()
    {
        var voice = _game.Audio.Play(Tone(seconds: 0.25f, volume: 0.8f, phase: MathF.PI / 2), loops: true);
        var heard = new List<float>(Listen(0.613f));
        foreach (Action change in (Action[])[() => voice.Volume = 0.1f, () => voice.Volume = 1, () => voice.IsPaused = true, () => voice.IsPaused = false, voice.Stop])
        {
            change();
            heard.AddRange(Listen(0.0917f));
        }
        Assert.True(LargestStep([.. heard]) < ToneStep);
        Assert.All(Listen(0.01f), static sample => Assert.Equal(0, sample));
    }

    [Fact]
    public void Who_finds_a_device_late_hears_what_plays_already_from_where_it_is()
    {
        _game.Audio.Mixer = null;
        float[] samples = [.. Enumerable.Repeat(0f, Mixer.Rate), .. Enumerable.Repeat(0.5f, Mixer.Rate)];
        _game.Audio.Play(new Sound(samples, 1, Mixer.Rate, "late"));
        _game.Step(1.2f);
        _game.Audio.Mixer = _mixer;
        float[] heard = Listen(0.9f);
        Assert.Equal(0.5f, heard[heard.Length / 2], 0.01f);
        Assert.Equal(0, heard[^1], 0.01f);
    }

    [Fact]
    public void Parts_of_one_music_stay_together_through_pauses()
    {
        var sound = Tone(seconds: 0.25f, volume: 0.4f);
        Voice[] parts = [_game.Audio.Play(sound, loops: true), _game.Audio.Play(sound, volume: 0, loops: true)];
        foreach (bool isPaused in (bool[])[true, false])
        {
            Listen(0.1f);
            foreach (var part in parts)
                part.IsPaused = isPaused;
        }
        parts[1].Volume = 1;
        Listen(0.1f);
        Assert.Equal(0.8f, Listen(0.1f).Max(), 0.01f);
    }

    [Theory]
    [InlineData(1f)]
    [InlineData(1.5f)]
    public void Pitch_follows_speed_and_not_the_rate_of_the_file(float speed)
    {
        _game.Audio.Play(Tone(seconds: 1.5f, volume: 1, rate: 22050, sides: 1), speed: speed);
        float[] heard = Listen(1);
        int waves = 0;
        for (int i = 2; i < heard.Length; i += 2)
            waves += heard[i - 2] <= 0 && heard[i] > 0 ? 1 : 0;
        Assert.InRange(waves, Pitch * speed - 4, Pitch * speed + 1);
    }

    private static Sound Tone(float seconds, float volume, int rate = Mixer.Rate, int sides = 2, float phase = 0)
    {
        float[] samples = new float[(int)(seconds * rate) * sides];
        for (int i = 0; i < samples.Length; i++)
            samples[i] = volume * MathF.Sin(phase + 2 * MathF.PI * Pitch * (i / sides) / rate);
        return new Sound(samples, sides, rate, "tone");
    }

    private float[] Listen(float seconds)
    {
        float[] heard = new float[(int)(seconds * Mixer.Rate) * 2];
        for (int i = 0; i < heard.Length; i += 512)
            _mixer.Read(heard.AsSpan(i, Math.Min(512, heard.Length - i)));
        return heard;
    }

    private static float LargestStep(float[] samples)
    {
        float largest = 0;
        for (int i = 2; i < samples.Length; i++)
            largest = MathF.Max(largest, MathF.Abs(samples[i] - samples[i - 2]));
        return largest;
    }
}
