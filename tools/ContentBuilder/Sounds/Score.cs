using System.Globalization;

namespace ContentBuilder.Sounds;

/// <param name="Pitch">In Hertz.</param>
/// <param name="Intensity">The first intensity of the music in which the note is heard, from 1.</param>
public readonly record struct Note(Voice Voice, Slide Pitch, float Start, float Length, int Intensity, float Force = 1)
{
    /// <summary>When it has died away.</summary>
    public float End => Start + (Voice.Fall > 0 ? Voice.Fall : Length + Voice.Release);
}

/// <summary>
/// What a sound file says, line by line:
/// <code>
/// voice NAME property=value …             an instrument, for this file; those of voices.txt serve all
/// play NAME C5 E5+G5 C5>C6 at=0.1 step=0.08 for=0.3 property=value …
///                                         notes one after the other, chords with +, slides with >
/// room 0.3                                how much it echoes in a room
/// </code>
/// Music has a tempo, and lines of bars instead of single notes:
/// <code>
/// tempo 84
/// intensity 2                             what follows is heard from this intensity on
/// bars NAME property=value … | C4 E4 - . | …   each bar is shared out evenly; - holds on, . is silence, *4 after a bar repeats it; C4! is louder, C4? softer
/// </code>
/// </summary>
public sealed class Score
{
    private const int BeatsPerBar = 4;

    private readonly Dictionary<string, Voice> _voices;
    private readonly List<Note> _notes = [];
    private readonly Random _hand = new(1);
    private float _barLength;
    private int _intensity = 1;

    private Score(Dictionary<string, Voice> voices) => _voices = voices;

    public IReadOnlyList<Note> Notes => _notes;

    public float Room { get; private set; } = 0.12f;

    public float Volume { get; private set; } = 1;

    /// <summary>Seconds of the whole round; 0 for sounds that just end.</summary>
    public float LoopLength { get; private set; }

    public int Intensities => _notes.Max(note => note.Intensity);

    public static Dictionary<string, Voice> ReadVoices(string file)
    {
        var score = new Score([]);
        score.ReadLines(file);
        return score._voices;
    }

    public static Score Read(string file, Dictionary<string, Voice> voices)
    {
        var score = new Score(new(voices));
        score.ReadLines(file);
        return score._notes.Count > 0 ? score : throw new ContentError(file, 0, "The file has no notes.");
    }

    private void ReadLines(string file)
    {
        var number = 0;
        foreach (var line in File.ReadLines(file))
        {
            number++;
            string[] words = [.. line.Split(' ', StringSplitOptions.RemoveEmptyEntries).TakeWhile(word => word[0] != '#')];
            if (words.Length == 0)
                continue;
            try
            {
                ReadLine(words[0], words[1..]);
            }
            catch (Exception error) when (error is FormatException or IndexOutOfRangeException)
            {
                throw new ContentError(file, number, error is FormatException ? error.Message : $"Something is missing after \"{words[0]}\".");
            }
        }
    }

    private void ReadLine(string order, string[] words)
    {
        switch (order)
        {
            case "voice":
                _voices[words[0]] = Change(new Voice(), words[1..]);
                break;
            case "room":
                Room = Number(words[0]);
                break;
            case "volume":
                Volume = Number(words[0]);
                break;
            case "tempo":
                _barLength = 60 / Number(words[0]) * BeatsPerBar;
                break;
            case "intensity":
                _intensity = int.Parse(words[0], CultureInfo.InvariantCulture);
                break;
            case "play":
                Play(VoiceOf(words[0]), words[1..]);
                break;
            case "bars":
                Bars(VoiceOf(words[0]), words[1..]);
                break;
            default:
                throw new FormatException($"\"{order}\" is none of voice, play, room, volume, tempo, intensity and bars.");
        }
    }

    private void Play(Voice voice, string[] words)
    {
        var (at, step, length) = (0f, 0f, 0.2f);
        foreach (var word in words.Where(word => word.Contains('=')))
            switch (word.Split('='))
            {
                case ["at", var value]: at = Number(value); break;
                case ["step", var value]: step = Number(value); break;
                case ["for", var value]: length = Number(value); break;
                default: voice = Change(voice, [word]); break;
            }
        var notes = words.Where(word => !word.Contains('=')).ToArray();
        if (notes.Length == 0)
            notes = voice.Wave == Wave.Noise ? ["C4"] : throw new FormatException("There are no notes to play.");
        foreach (var word in notes)
        {
            Add(voice, word, at, length);
            at += step;
        }
    }

    private void Bars(Voice voice, string[] words)
    {
        if (_barLength == 0)
            throw new FormatException("Bars need a tempo before them.");
        var first = Array.IndexOf(words, "|");
        if (first < 0)
            throw new FormatException("Bars begin with |.");
        voice = Change(voice, words[..first]);
        var bar = 0;
        foreach (var text in string.Join(' ', words[(first + 1)..]).Split('|', StringSplitOptions.RemoveEmptyEntries))
        {
            var (notes, times) = text.Split('*') is [var once, var count] ? (once, int.Parse(count, CultureInfo.InvariantCulture)) : (text, 1);
            for (; times > 0; times--)
                Bar(voice, notes.Split(' ', StringSplitOptions.RemoveEmptyEntries), bar++);
        }
        LoopLength = Math.Max(LoopLength, bar * _barLength);
    }

    private void Bar(Voice voice, string[] notes, int bar)
    {
        var step = _barLength / notes.Length;
        for (var i = 0; i < notes.Length; i++)
        {
            if (notes[i] is "." or "-")
                continue;
            var steps = 1 + notes.Skip(i + 1).TakeWhile(note => note == "-").Count();
            // Played by people: the first beat counts most, what lies between the beats least, and nobody is a clock.
            var weight = i == 0 ? 1 : i * 2 % notes.Length == 0 ? 0.9f : i * 4 % notes.Length == 0 ? 0.84f : 0.7f;
            var late = voice.Fall > 0 ? _hand.NextSingle() * 0.012f : 0;
            Add(voice, notes[i], bar * _barLength + i * step + late, steps * step, weight * (0.94f + _hand.NextSingle() * 0.12f));
        }
    }

    private void Add(Voice voice, string chord, float start, float length, float force = 1)
    {
        force *= chord[^1] switch { '!' => 1.4f, '?' => 0.7f, _ => 1 };
        chord = chord.TrimEnd('!', '?');
        foreach (var note in chord.Split('+'))
        {
            var ends = note.Split('>');
            _notes.Add(new Note(voice, new Slide(Pitch(ends[0]), Pitch(ends[^1])), start, length, _intensity, force));
        }
    }

    private Voice VoiceOf(string name) => _voices.GetValueOrDefault(name) ?? throw new FormatException($"There is no voice \"{name}\".");

    private static Voice Change(Voice voice, string[] words) =>
        words.Aggregate(voice, (changed, word) => word.Split('=') is [var name, var value]
            ? changed.With(name, value)
            : throw new FormatException($"\"{word}\" must be property=value."));

    /// <summary>"A4", "C#5", "Eb3", or a plain frequency.</summary>
    private static float Pitch(string note)
    {
        if (float.TryParse(note, CultureInfo.InvariantCulture, out var frequency))
            return frequency;
        var key = "C D EF G A B".IndexOf(note[0]);
        if (key < 0 || !int.TryParse(note[^1..], out var octave))
            throw new FormatException($"\"{note}\" is no note such as C#5.");
        key += note.Length > 2 ? note[1] switch { '#' => 1, 'b' => -1, _ => throw new FormatException($"\"{note}\" is no note such as C#5.") } : 0;
        return 440 * MathF.Pow(2, (key - 9) / 12f + octave - 4);
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
