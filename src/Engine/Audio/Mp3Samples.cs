/*
 * Decodes an MP3 stream bit by bit with NLayer, giving Sound its format and length and MixerLine
 * its samples.
 */
using NLayer;

namespace Engine;

internal sealed class Mp3Samples(Stream file) : SampleReader
{
    private readonly MpegFile _mpeg = new(file);

    public int Channels => _mpeg.Channels;

    public int SampleRate => _mpeg.SampleRate;

    /// <summary>In seconds.</summary>
    public float Length => (float)_mpeg.Duration.TotalSeconds;

    /// <summary>
    /// Counts floats of all channels together: 4096 in stereo are 2048 for each side.
    /// </summary>
    public override int Read(float[] buffer, int count) => _mpeg.ReadSamples(buffer, 0, count);

    public override void Rewind() => _mpeg.Position = 0;

    public override void Dispose()
    {
        _mpeg.Dispose();
        // The stream belongs to this reader, and Sound opens another for each one.
        file.Dispose();
    }
}
