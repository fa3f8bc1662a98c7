namespace ContentBuilder.Sounds;

/// <summary>Plays a score into samples, left and right.</summary>
public static class Synthesizer
{
    public const int Rate = 44100;

    /// <summary>What is left of a note when it counts as silent.</summary>
    private const float Silence = 0.001f;

    /// <summary>Mean level of a sound's loudest moment at volume 1.</summary>
    private const float Loud = 0.2f;

    /// <summary>Filters move on every so many samples.</summary>
    private const int ControlStep = 16;

    public static float[][] Render(Score score, int intensity = int.MaxValue)
    {
        var notes = score.Notes.Where(note => note.Intensity <= intensity).ToArray();
        var loops = score.LoopLength > 0;
        var seconds = loops ? score.LoopLength : notes.Max(EndOf) + score.Room * 3;
        float[][] sound = [new float[(int)(seconds * Rate)], new float[(int)(seconds * Rate)]];
        for (var i = 0; i < notes.Length; i++)
            Play(notes[i], sound, i);

        // Music runs through the room twice, so that its end already rings in its beginning.
        var room = new Room(score.Room);
        if (loops)
            room.Fill([[.. sound[0]], [.. sound[1]]]);
        room.Fill(sound);
        Level(sound, score.Volume, loops);
        if (!loops)
            FadeOut(sound);
        return sound;
    }

    private static float EndOf(Note note) => note.Start + (note.Voice.Fall > 0 ? note.Voice.Fall : note.Length + note.Voice.Release);

    private static void Play(Note note, float[][] sound, int seed)
    {
        var voice = note.Voice;
        if (voice.Spread == 0)
        {
            var angle = (voice.Pan + 1) * MathF.PI / 4;
            PlaySide(note, sound, 1, MathF.Cos(angle), MathF.Sin(angle), seed);
            return;
        }
        PlaySide(note, sound, MathF.Pow(2, -voice.Spread / 2400), 0.9f, 0.3f, seed);
        PlaySide(note, sound, MathF.Pow(2, voice.Spread / 2400), 0.3f, 0.9f, seed + 7919);
    }

    private static void PlaySide(Note note, float[][] sound, float tuning, float left, float right, int seed)
    {
        var voice = note.Voice;
        var random = new Random(seed);
        var length = (int)((EndOf(note) - note.Start) * Rate);
        var total = sound[0].Length;
        var place = (int)(note.Start * Rate);
        var phase = random.NextDouble();
        var ringing = new Ringing(voice);
        var filter = new Filter(voice.Focus);
        var breath = new Filter(1.2f);
        for (var i = 0; i < length; i++)
        {
            var time = i / (float)Rate;
            var part = Math.Min(time / note.Length, 1);
            if (i % ControlStep == 0)
                filter.Frequency = (voice.Low.From > 0 ? voice.Low : voice.Band).At(part);
            var pitch = note.Pitch.At(part) * tuning;
            if (voice.Vibrato > 0)
                pitch *= MathF.Pow(2, voice.Vibrato / 1200 * Math.Min(time * 3, 1) * MathF.Sin(time * 33));
            phase += pitch / Rate;

            var value = voice.Wave switch
            {
                Wave.Tones => ringing.Next(phase, pitch),
                Wave.Triangle => 4 * MathF.Abs(Cycle(phase + 0.25) - 0.5f) - 1,
                Wave.Saw => Saw(Cycle(phase), pitch / Rate),
                _ => random.NextSingle() * 2 - 1,
            };
            if (voice.Breath > 0)
            {
                if (i % ControlStep == 0)
                    breath.Frequency = pitch * 2;
                value += breath.Pass(random.NextSingle() * 2 - 1).Band * voice.Breath;
            }
            if (voice.Low.From > 0)
                value = filter.Pass(value).Low;
            else if (voice.Band.From > 0)
                value = filter.Pass(value).Band;
            value *= voice.Volume * note.Force * 0.3f * Loudness(note, time);

            var at = (place + i) % total;
            sound[0][at] += value * left;
            sound[1][at] += value * right;
        }
    }

    private static float Loudness(Note note, float time)
    {
        var voice = note.Voice;
        var rise = Math.Min(time / voice.Attack, 1);
        if (voice.Fall > 0)
            return rise * (voice.Wave == Wave.Tones ? 1 : MathF.Pow(Silence, time / voice.Fall)) * Math.Min((voice.Fall - time) * 50, 1);
        var past = time - note.Length;
        return past <= 0 ? rise : rise * MathF.Pow(1 - past / voice.Release, 2);
    }

    private static float Cycle(double phase) => (float)(phase - Math.Floor(phase));

    /// <summary>A saw whose jump is rounded off, so that it doesn't crackle in high notes.</summary>
    private static float Saw(float phase, float step)
    {
        var value = 2 * phase - 1;
        if (phase < step)
            value += 1 - phase / step * (2 - phase / step);
        else if (phase > 1 - step)
            value -= 1 + (phase - 1) / step * (2 + (phase - 1) / step);
        return value;
    }

    private static void FadeOut(float[][] sound)
    {
        const int length = Rate / 40;
        foreach (var side in sound)
            for (var i = 1; i <= Math.Min(length, side.Length); i++)
                side[^i] *= (i - 1) / (float)length;
    }

    /// <summary>Makes single sounds equally loud, so that only their volume tells them apart; loud peaks are pressed together instead of cut off.</summary>
    private static void Level(float[][] sound, float volume, bool isMusic)
    {
        var gain = isMusic ? volume : volume * Loud / Math.Max(Loudest(sound), 1e-4f);
        foreach (var side in sound)
            for (var i = 0; i < side.Length; i++)
                side[i] = MathF.Tanh(side[i] * gain);
    }

    /// <summary>The mean level of the loudest moment.</summary>
    private static float Loudest(float[][] sound)
    {
        const int moment = Rate / 20;
        var loudest = 0f;
        for (var start = 0; start < sound[0].Length; start += moment)
        {
            var sum = 0f;
            for (var i = start; i < Math.Min(start + moment, sound[0].Length); i++)
                sum += sound[0][i] * sound[0][i] + sound[1][i] * sound[1][i];
            loudest = Math.Max(loudest, MathF.Sqrt(sum / moment / 2));
        }
        return loudest;
    }

    /// <summary>The sines of one note, each dying away in its own time.</summary>
    private sealed class Ringing(Voice voice)
    {
        private readonly float[] _levels = [.. voice.Tones.Select(tone => tone.Level)];
        private readonly float[] _falls = [.. voice.Tones.Select(tone => voice.Fall > 0 ? MathF.Pow(Silence, 1 / (voice.Fall * tone.Ringing * Rate)) : 1)];

        public float Next(double phase, float pitch)
        {
            var value = 0f;
            for (var i = 0; i < _levels.Length; i++)
            {
                _levels[i] *= _falls[i];
                var ratio = voice.Tones[i].Ratio;
                if (_levels[i] > Silence * 0.1f && pitch * ratio < Rate * 0.45f)
                    value += _levels[i] * MathF.Sin(Cycle(phase * ratio) * MathF.Tau);
            }
            return value;
        }
    }

    /// <summary>Lets low frequencies pass, or those around one.</summary>
    private struct Filter(float focus)
    {
        private readonly float _damping = 1 / focus;
        private float _g;
        private float _low;
        private float _band;

        public float Frequency
        {
            set => _g = MathF.Tan(MathF.PI * Math.Min(value, Rate * 0.45f) / Rate);
        }

        public (float Low, float Band) Pass(float value)
        {
            var high = (value - (_damping + _g) * _band - _low) / (1 + _g * (_damping + _g));
            var band = _g * high + _band;
            var low = _g * band + _low;
            _band = _g * high + band;
            _low = _g * band + low;
            return (low, band);
        }
    }
}
