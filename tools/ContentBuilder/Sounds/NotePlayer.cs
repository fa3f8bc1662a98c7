/*
 * Turns one note into samples and adds them to a stereo buffer that other notes share. Play goes
 * through the note in blocks of 16 samples: PitchAt gives one pitch for the block, WaveFrom makes
 * the raw wave, Filtered adds breath and filters it, and Loudness shapes each sample. Random
 * numbers, filters and tone levels carry on from block to block, so an instance is good for one
 * Play.
 */
using System.Runtime.Intrinsics;
using static System.Runtime.Intrinsics.Vector512;

namespace ContentBuilder.Sounds;

/// <summary>Plays one note. Its samples are made a vector at a time; pitch and filters move on between them.</summary>
internal sealed class NotePlayer(Note note, float tuning, int seed)
{
    /// <summary>Samples of a vector.</summary>
    public const int Together = 16;

    /// <summary>
    /// A float, so that sample numbers divided by it give fractions of a second.
    /// </summary>
    private const float Rate = Synthesizer.Rate;

    /// <summary>What is left of a note when it counts as silent.</summary>
    private const float Silence = 0.001f;

    private readonly Voice _voice = note.Voice;
    private readonly Random _random = new(seed);
    private readonly Filter _breath = new(1.2f);
    private readonly Filter _filter = new(note.Voice.Focus);
    private readonly Ringing[] _tones = [.. note.Voice.Tones.Select(tone => new Ringing(tone, note.Voice.Fall))];

    public void Play(float[][] sound, float left, float right)
    {
        var place = (int)(note.Start * Rate);
        var length = (int)((note.End - note.Start) * Rate);
        var phase = _random.NextDouble();
        // The last block may reach up to 15 samples past the length. Loudness is 0 there, but the
        // buffer must have room, or Add throws.
        for (var i = 0; i < length; i += Together)
        {
            var pitch = PitchAt((i + Together / 2) / Rate);
            var values = Filtered(WaveFrom(phase, pitch / Rate), pitch, i / Rate) * Loudness((Create((float)i) + Vector512<float>.Indices) / Rate);
            // Not wrapped at 1, because Ringing multiplies it: with a ratio of 1.5, phase 1 is
            // half way through the tone's round, and going back to 0 would make it jump.
            phase += pitch / Rate * Together;
            Add(values * left, sound[0].AsSpan(place + i));
            Add(values * right, sound[1].AsSpan(place + i));
        }
    }

    private static void Add(Vector512<float> values, Span<float> sound) => (values + Create<float>(sound)).CopyTo(sound);

    private float PitchAt(float time)
    {
        var pitch = note.Pitch.At(PartAt(time)) * tuning;
        // The vibrato grows over the first third of a second and swings about five times a second
        // (33 / 2π).
        return _voice.Vibrato > 0 ? pitch * MathF.Pow(2, _voice.Vibrato / 1200 * Math.Min(time * 3, 1) * MathF.Sin(time * 33)) : pitch;
    }

    private float PartAt(float time) => Math.Min(time / note.Length, 1);

    /// <param name="phase">In rounds of the wave.</param>
    /// <param name="step">Rounds from one sample to the next.</param>
    private Vector512<float> WaveFrom(double phase, float step)
    {
        switch (_voice.Wave)
        {
            case Wave.Tones:
                var sum = Vector512<float>.Zero;
                foreach (var tone in _tones)
                    sum += tone.Next(phase, step);
                return sum;
            case Wave.Triangle:
                return 4 * Abs(Cycle(phase + 0.25, step) - Create(0.5f)) - Vector512<float>.One;
            case Wave.Saw:
                return Saw(Cycle(phase, step), step);
            default:
                return Noise();
        }
    }

    /// <summary>How far into its round the wave is, from 0 to 1.</summary>
    private static Vector512<float> Cycle(double phase, float step)
    {
        // Whole rounds are taken off while the phase is a double, so that long notes stay precise.
        // Phase 3.9 with step 0.06 gives 0.9, 0.96, then 1.02, which wraps to 0.02.
        var rounds = Create((float)(phase - Math.Floor(phase))) + Vector512<float>.Indices * step;
        return rounds - Floor(rounds);
    }

    /// <summary>A saw whose jump is rounded off, so that it doesn't crackle in high notes.</summary>
    private static Vector512<float> Saw(Vector512<float> cycle, float step)
    {
        var one = Vector512<float>.One;
        // Within one step of the jump the line is bent towards 0: at step 0.1, cycle 0.05 gives
        // -0.65 instead of -0.9, and 0.95 gives 0.65 instead of 0.9.
        var after = Max(one - cycle / step, Vector512<float>.Zero);
        var before = Max(one - (one - cycle) / step, Vector512<float>.Zero);
        return 2 * cycle - one + after * after - before * before;
    }

    private Vector512<float> Noise()
    {
        Span<float> values = stackalloc float[Together];
        foreach (ref var value in values)
            value = _random.NextSingle() * 2 - 1;
        return Create<float>(values);
    }

    private Vector512<float> Filtered(Vector512<float> values, float pitch, float time)
    {
        if (_voice.Breath > 0)
            values += _breath.Around(pitch * 2, Noise()) * _voice.Breath;
        // Low wins if a voice has both Low and Band. The breath is already in the values and is
        // filtered with them.
        if (_voice.Low.From > 0)
            return _filter.Below(_voice.Low.At(PartAt(time)), values);
        if (_voice.Band.From > 0)
            return _filter.Around(_voice.Band.At(PartAt(time)), values);
        return values;
    }

    private Vector512<float> Loudness(Vector512<float> time)
    {
        var one = Vector512<float>.One;
        var loudness = Min(time / _voice.Attack, one) * _voice.Volume * note.Force * 0.3f;
        if (_voice.Fall > 0)
        {
            if (_voice.Wave != Wave.Tones)
                loudness *= Exp(time * (MathF.Log(Silence) / _voice.Fall));
            // Exp only gets down to 0.001 at the end of the fall, so the last 0.02 seconds fade to
            // 0.
            return loudness * Clamp((Create(_voice.Fall) - time) * 50, Vector512<float>.Zero, one);
        }
        var left = Clamp(one - (time - Create(note.Length)) / _voice.Release, Vector512<float>.Zero, one);
        return loudness * left * left;
    }

    /// <summary>One sine of a note, which dies away in its own time.</summary>
    private sealed class Ringing(Tone tone, float fall)
    {
        private readonly Vector512<float> _falling = fall > 0 ? Exp(Vector512<float>.Indices * (MathF.Log(Silence) / (fall * tone.Ringing * Rate))) : Vector512<float>.One;
        private float _level = tone.Level;

        public Vector512<float> Next(double phase, float step)
        {
            var level = _level;
            // Falls by 15 + 1 samples, to the start of the next block. This happens even if the
            // tone is left out below for being too high, so that it returns at its due level when
            // the pitch slides down.
            _level *= _falling[Together - 1] * _falling[1];
            return level > Silence * 0.1f && step * tone.Ratio < 0.45f
                ? level * _falling * Sin(Cycle(phase * tone.Ratio, step * tone.Ratio) * MathF.Tau)
                : Vector512<float>.Zero;
        }
    }
}
