using System.Globalization;

namespace ContentBuilder.Sounds;

public enum Wave
{
    Tones,
    Triangle,
    Saw,
    Noise,
}

/// <summary>One sine of a voice: how much higher than the note, how loud, and how long it rings compared with the whole.</summary>
public readonly record struct Tone(float Ratio, float Level, float Ringing);

/// <summary>A value that slides from one to another while a note sounds.</summary>
public readonly record struct Slide(float From, float To)
{
    public static Slide Parse(string text) => text.Split('>') is [var from, var to] ? new(Number(from), Number(to)) : new(Number(text), Number(text));

    public float At(float part) => From == To ? From : From * MathF.Pow(To / From, part);

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}

/// <summary>How an instrument sounds. In files: <c>voice harp tones=1:1:1,2:.5:.7 fall=1.6</c>.</summary>
public sealed record Voice
{
    public Wave Wave { get; init; }

    public Tone[] Tones { get; init; } = [new(1, 1, 1)];

    /// <summary>Seconds to full loudness.</summary>
    public float Attack { get; init; } = 0.003f;

    /// <summary>Seconds in which a struck note dies away; 0 for one that is held until its end.</summary>
    public float Fall { get; init; }

    /// <summary>Seconds in which a held note dies away after its end.</summary>
    public float Release { get; init; } = 0.05f;

    /// <summary>Only what lies below this frequency passes; 0 for everything.</summary>
    public Slide Low { get; init; }

    /// <summary>Only what lies around this frequency passes; 0 for everything.</summary>
    public Slide Band { get; init; }

    /// <summary>How narrow the filter is.</summary>
    public float Focus { get; init; } = 1;

    /// <summary>Two copies, this many hundredths of a semitone apart, one at each side.</summary>
    public float Spread { get; init; }

    /// <summary>How far the pitch trembles, in hundredths of a semitone.</summary>
    public float Vibrato { get; init; }

    /// <summary>How much air goes past the tone.</summary>
    public float Breath { get; init; }

    public float Volume { get; init; } = 1;

    /// <summary>From -1, left, to 1, right.</summary>
    public float Pan { get; init; }

    /// <summary>The same voice with one thing changed.</summary>
    /// <exception cref="FormatException">The value cannot be read, or there is no such thing.</exception>
    public Voice With(string name, string value)
    {
        float Number() => float.Parse(value, CultureInfo.InvariantCulture);
        return name switch
        {
            "wave" => this with { Wave = Enum.TryParse<Wave>(value, true, out var wave) ? wave : throw new FormatException($"There is no wave \"{value}\".") },
            "tones" => this with { Tones = [.. value.Split(',').Select(ParseTone)] },
            "attack" => this with { Attack = Number() },
            "fall" => this with { Fall = Number() },
            "release" => this with { Release = Number() },
            "low" => this with { Low = Slide.Parse(value) },
            "band" => this with { Band = Slide.Parse(value) },
            "focus" => this with { Focus = Number() },
            "spread" => this with { Spread = Number() },
            "vibrato" => this with { Vibrato = Number() },
            "breath" => this with { Breath = Number() },
            "volume" => this with { Volume = Number() },
            "pan" => this with { Pan = Number() },
            _ => throw new FormatException($"A voice has no \"{name}\"."),
        };
    }

    private static Tone ParseTone(string text) =>
        text.Split(':').Select(part => float.Parse(part, CultureInfo.InvariantCulture)).ToArray() is [var ratio, var level, var ringing]
            ? new Tone(ratio, level, ringing)
            : throw new FormatException($"A tone is ratio:level:ringing, not \"{text}\".");
}
