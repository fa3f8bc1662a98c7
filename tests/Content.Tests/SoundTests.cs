public class SoundTests
{
    [Fact]
    public void Music_goes_round_without_seam_in_all_intensities()
    {
        using var sources = new Sources();
        sources.Write("sounds/voices.txt", "voice long release=.5\nvoice short fall=.4");
        sources.Write("sounds/round.sound", """
            tempo 240
            bars long | A4 - - - | - - - - |
            intensity 2
            bars short volume=.5 | A5 . A5 . *2 |
            """);
        Assert.Empty(sources.Build());

        var (calm, busy) = (Hear(sources, "round-1"), Hear(sources, "round-2"));

        Assert.Equal(2 * 44100, calm.Length);
        Assert.Equal(calm.Length, busy.Length);
        Assert.True(Math.Abs(calm[0] - calm[^1]) < 0.05f);
        Assert.True(busy.Sum(Math.Abs) > calm.Sum(Math.Abs));
    }

    [Fact]
    public void Notes_have_their_pitch_and_place()
    {
        using var sources = new Sources();
        sources.Write("sounds/two.sound", "room 0\nvoice pure\nplay pure A4 C#5 at=.1 step=.5 for=.4");
        Assert.Empty(sources.Build());

        var sound = Hear(sources, "two");
        double Pitch(float from, float to)
        {
            var part = sound[(int)(from * 44100)..(int)(to * 44100)];
            return part.Zip(part.Skip(1)).Count(pair => pair.First < 0 && pair.Second >= 0) / (to - from);
        }

        Assert.True(sound.Take(3900).All(value => Math.Abs(value) < 0.01f));
        Assert.Equal(440, Pitch(0.15f, 0.45f), 5.0);
        Assert.Equal(554.4, Pitch(0.65f, 0.95f), 5.0);
    }

    [Fact]
    public void A_damaged_sound_breaks_off_and_the_others_go_on()
    {
        using var sources = new Sources();
        sources.Write("sounds/two.sound", "room 0\nvoice pure\nplay pure A4 C#5 at=.1 step=.5 for=.4");
        Assert.Empty(sources.Build());
        byte[] whole = File.ReadAllBytes(Path.Combine(sources.Output, "two.samples"));

        using var game = new Game();
        var mixer = game.Audio.Mixer = new Mixer();
        game.Audio.Play(new Sound(() => new MemoryStream(whole[..(whole.Length / 2)]), "damaged"), loops: true);
        game.Audio.Play(new Sound([.. Enumerable.Repeat(0.5f, 3 * Mixer.Rate)], channels: 1, Mixer.Rate, "calm"));
        float[] heard = new float[2 * Mixer.Rate * 2];
        for (int i = 0; i < heard.Length; i += 1000)
            mixer.Read(heard.AsSpan(i, Math.Min(1000, heard.Length - i)));
        Assert.Equal(0.5f, heard[^1]);
    }

    /// <summary>The left side, from its first sample to its last.</summary>
    private static float[] Hear(Sources sources, string name)
    {
        using var game = new Game();
        var mixer = game.Audio.Mixer = new Mixer();
        var sound = new Sound(() => sources.Open(name + SoundFile.Extension), name);
        game.Audio.Play(sound);
        float[] heard = new float[(int)MathF.Round(sound.Length * sound.SampleRate) * 2];
        mixer.Read(heard);
        return [.. heard.Where((_, i) => i % 2 == 0)];
    }
}
