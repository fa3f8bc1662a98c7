using System.Buffers.Binary;
using NVorbis;

namespace Engine;

/// <summary>A recorded sound, as it came from an Ogg Vorbis file.</summary>
public sealed class Sound
{
    // Longer ones are decoded while they play.
    private const float LongestKept = 10;

    private readonly byte[] _file = [];
    private Task<float[]>? _samples;

    /// <exception cref="InvalidDataException">The bytes are no Ogg Vorbis file.</exception>
    public Sound(byte[] file, string name)
    {
        (_file, Name) = (file, name);
        // The first packet tells the format and the last page the number of samples, which takes no time to read.
        int first = file.AsSpan().IndexOf("\u0001vorbis"u8), last = file.AsSpan().LastIndexOf("OggS"u8);
        if (first < 0 || last < first || file.Length < last + 14)
            throw new InvalidDataException($"{name} is no Ogg Vorbis sound.");
        Channels = file[first + 11];
        SampleRate = BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(first + 12));
        if (Channels == 0 || SampleRate <= 0)
            throw new InvalidDataException($"{name} has no channels or no sample rate.");
        Length = BinaryPrimitives.ReadInt64LittleEndian(file.AsSpan(last + 6)) / (float)SampleRate;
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

    public override string ToString() => Name;

    /// <summary>Begins to decode a short sound, which is then kept.</summary>
    internal void Prepare()
    {
        if (Length <= LongestKept)
            _samples ??= Task.Run(Decode);
    }

    /// <summary>Fills buffers from the start of the sound on. One that isn't decoded yet is read from its file, which takes a while to open.</summary>
    internal SampleReader Read()
    {
        Prepare();
        return _samples is { IsCompletedSuccessfully: true } ? new KeptSamples(_samples.Result) : new StreamedSamples(OpenReader());
    }

    private float[] Decode()
    {
        using var reader = OpenReader();
        float[] samples = new float[reader.TotalSamples * reader.Channels];
        int count = 0;
        while (count < samples.Length && reader.ReadSamples(samples, count, samples.Length - count) is var read and > 0)
            count += read;
        return count == samples.Length ? samples : samples[..count];
    }

    private VorbisReader OpenReader() => new(new MemoryStream(_file, writable: false));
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

internal sealed class StreamedSamples(VorbisReader reader) : SampleReader
{
    public override int Read(float[] buffer, int count) => reader.ReadSamples(buffer, 0, count);

    public override void Rewind() => reader.SeekTo(0);

    public override void Dispose() => reader.Dispose();
}
