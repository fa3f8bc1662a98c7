using System.IO.Compression;
using System.Text;

namespace Engine;

/// <summary>
/// Sounds as the content builder writes them: quick to pack, and read bit by bit while they play. Waves are smooth, so each
/// sample lies near the line through the two before it; only how far it is off that line is stored, packed as in a zip.
/// </summary>
public static class SoundFile
{
    public const string Extension = ".samples";

    private const int Mark = 0x646E7573;

    /// <summary>Between silence and full loudness. What is lost by it is 70 decibels softer than the loudest sounds.</summary>
    private const int Steps = 1024;

    private static readonly ZLibCompressionOptions Packing = new() { CompressionStrategy = ZLibCompressionStrategy.HuffmanOnly };

    /// <param name="left">As many samples as <paramref name="right"/>, <see cref="Mixer.Rate"/> in a second.</param>
    public static void Write(Stream file, float[] left, float[] right)
    {
        using (var head = new BinaryWriter(file, Encoding.UTF8, leaveOpen: true))
        {
            head.Write(Mark);
            head.Write(left.Length);
        }
        using var packed = new BinaryWriter(new BufferedStream(new DeflateStream(file, Packing)));
        Line leftLine = default, rightLine = default;
        for (int i = 0; i < left.Length; i++)
        {
            Pack(leftLine.DistanceTo((int)MathF.Round(left[i] * Steps)));
            Pack(rightLine.DistanceTo((int)MathF.Round(right[i] * Steps)));
        }

        // Small numbers of either sign take a byte.
        void Pack(int distance) => packed.Write7BitEncodedInt((distance << 1) ^ (distance >> 31));
    }

    /// <returns>How many samples each side has.</returns>
    /// <exception cref="InvalidDataException">The file is no such sound.</exception>
    internal static int ReadLength(Stream file)
    {
        Span<byte> head = stackalloc byte[2 * sizeof(int)];
        return file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) == head.Length && BitConverter.ToInt32(head) == Mark
            ? BitConverter.ToInt32(head[sizeof(int)..])
            : throw new InvalidDataException("This is no sound of the game.");
    }

    /// <summary>Leads through the last two samples of a side.</summary>
    private struct Line
    {
        private int _last, _slope;

        public int DistanceTo(int sample)
        {
            int distance = sample - _last - _slope;
            _slope = sample - _last;
            _last = sample;
            return distance;
        }

        public int At(int distance)
        {
            _slope += distance;
            return _last += _slope;
        }
    }

    internal sealed class Samples : SampleReader
    {
        private readonly Stream _file;
        private readonly int _length;
        private readonly long _start;
        private BinaryReader _packed;
        private Line _left, _right;
        private int _position;

        public Samples(Stream file)
        {
            _file = file;
            _length = ReadLength(file);
            _start = file.Position;
            _packed = Unpack();
        }

        public override int Read(float[] buffer, int count)
        {
            int filled = 0;
            for (; filled + 1 < count && _position < _length; _position++)
            {
                buffer[filled++] = _left.At(ReadDistance()) / (float)Steps;
                buffer[filled++] = _right.At(ReadDistance()) / (float)Steps;
            }
            return filled;
        }

        public override void Rewind()
        {
            _packed.Dispose();
            _file.Position = _start;
            _packed = Unpack();
            (_left, _right, _position) = (default, default, 0);
        }

        public override void Dispose()
        {
            _packed.Dispose();
            _file.Dispose();
        }

        private BinaryReader Unpack() => new(new BufferedStream(new DeflateStream(_file, CompressionMode.Decompress, leaveOpen: true)));

        private int ReadDistance()
        {
            int number = _packed.Read7BitEncodedInt();
            return (number >>> 1) ^ -(number & 1);
        }
    }
}
