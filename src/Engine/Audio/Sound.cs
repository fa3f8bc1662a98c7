namespace Engine;

/// <summary>A sound to play: recorded in a file, or computed.</summary>
public sealed class Sound
{
    // Longer ones are read from their files while they play.
    private const float LongestKept = 10;

    private readonly Func<SampleReader>? _open;
    private Task<float[]>? _samples;

    /// <param name="open">Opens the file anew each time that the sound plays.</param>
    /// <exception cref="InvalidDataException">The file is no sound.</exception>
    public Sound(Func<Stream> open, string name)
    {
        (_open, Name, Channels, SampleRate) = (() => new SoundFile.Samples(open()), name, 2, Mixer.Rate);
        using var file = open();
        Length = SoundFile.ReadLength(file) / (float)SampleRate;
    }

    private Sound(Func<Mp3Samples> open, string name)
    {
        using var file = open();
        (_open, Name, Channels, SampleRate, Length) = (open, name, file.Channels, file.SampleRate, file.Length);
    }

    /// <summary>A sound that was computed. With several channels their samples take turns.</summary>
    public Sound(float[] samples, int channels, int sampleRate, string name)
    {
        (Channels, SampleRate, Name) = (channels, sampleRate, name);
        Length = samples.Length / (float)(channels * sampleRate);
        _samples = Task.FromResult(samples);
    }

    /// <summary>Callers that keep sounds by name may set it.</summary>
    public string Name { get; set; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

    public int Channels { get; }

    public int SampleRate { get; }

    /// <inheritdoc cref="Sound(Func{Stream}, string)"/>
    public static Sound FromMp3(Func<Stream> open, string name) => new(() => new Mp3Samples(open()), name);

    public override string ToString() => Name;

    /// <summary>Begins to read a short sound, which is then kept.</summary>
    internal void Prepare()
    {
        if (Length <= LongestKept)
            _samples ??= Task.Run(ReadAll);
    }

    /// <summary>Fills buffers from the start of the sound on.</summary>
    internal SampleReader Read()
    {
        Prepare();
        return _samples is { IsCompletedSuccessfully: true } ? new KeptSamples(_samples.Result) : _open!();
    }

    private float[] ReadAll()
    {
        using var file = _open!();
        float[] samples = new float[(int)MathF.Round(Length * SampleRate) * Channels];
        return file.Read(samples, samples.Length) == samples.Length ? samples : throw new InvalidDataException($"{Name} breaks off.");
    }
}

internal abstract class SampleReader : IDisposable
{
    /// <returns>How many were filled; 0 at the end.</returns>
    public abstract int Read(float[] buffer, int count);

    public abstract void Rewind();

    public virtual void Dispose() { }
}

internal sealed class KeptSamples(float[] samples) : SampleReader
{
    private int _position;

    public override int Read(float[] buffer, int count)
    {
        count = Math.Min(count, samples.Length - _position);
        Array.Copy(samples, _position, buffer, 0, count);
        _position += count;
        return count;
    }

    public override void Rewind() => _position = 0;
}
