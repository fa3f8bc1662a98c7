using System.IO.Compression;

namespace Engine;

/// <summary>
/// Sounds as the content builder writes them: quick to pack, and read bit by bit while they play. After <see cref="Mark"/> and
/// the number of samples follow those of the left and the right side in turns. Waves are smooth, so each sample lies near the
/// line through the two before it: only how far it is off that line is stored, packed as in a zip.
/// </summary>
public static class SoundFile
{
    public const string Extension = ".samples";

    /// <summary>The letters "sund".</summary>
    public const int Mark = 0x646E7573;

    /// <summary>Between silence and full loudness. What is lost by it is 70 decibels softer than the loudest sounds.</summary>
    public const int Steps = 1024;

    /// <returns>How many samples each side has.</returns>
    /// <exception cref="InvalidDataException">The file is no such sound.</exception>
    internal static int ReadLength(Stream file)
    {
        Span<byte> head = stackalloc byte[2 * sizeof(int)];
        return file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) == head.Length && BitConverter.ToInt32(head) == Mark
            ? BitConverter.ToInt32(head[sizeof(int)..])
            : throw new InvalidDataException("This is no sound of the game.");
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
                buffer[filled++] = _left.Next(_packed) / (float)Steps;
                buffer[filled++] = _right.Next(_packed) / (float)Steps;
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
    }

    /// <summary>Leads through the last two samples of a side.</summary>
    private struct Line
    {
        private int _last, _slope;

        public int Next(BinaryReader distances)
        {
            // Small numbers of either sign take a byte: 0, -1, 1, -2, …
            int number = distances.Read7BitEncodedInt();
            _slope += (number >>> 1) ^ -(number & 1);
            return _last += _slope;
        }
    }
}
