/*
 * Writes a plain head with the mark and the number of samples per side, then the deflated samples,
 * left and right in turn. Each side has its own Line, which stores only how far a sample lies from
 * a guess.
 */
using System.IO.Compression;
using System.Text;
using Engine;

namespace ContentBuilder.Sounds;

/// <summary>Writes what <see cref="SoundFile"/> describes.</summary>
public static class SoundWriter
{
    private static readonly ZLibCompressionOptions Packing = new() { CompressionStrategy = ZLibCompressionStrategy.HuffmanOnly };

    public static void Write(float[][] sides, Stream file)
    {
        using (var head = new BinaryWriter(file, Encoding.UTF8, leaveOpen: true))
        {
            head.Write(SoundFile.Mark);
            head.Write(sides[0].Length);
        }
        // Disposing this also closes the file.
        using var packed = new BinaryWriter(new BufferedStream(new DeflateStream(file, Packing)));
        var (left, right) = (new Line(), new Line());
        for (var i = 0; i < sides[0].Length; i++)
        {
            left.Write(sides[0][i], packed);
            right.Write(sides[1][i], packed);
        }
    }

    private sealed class Line
    {
        private int _last;
        private int _slope;

        public void Write(float value, BinaryWriter distances)
        {
            var sample = (int)MathF.Round(value * SoundFile.Steps);
            // The guess goes on in a straight line: samples 10, 20, 31 give 10, 0, 1.
            var distance = sample - _last - _slope;
            // Puts the sign in the lowest bit, so that small negative distances stay short too: 0,
            // -1, 1, -2 become 0, 1, 2, 3.
            distances.Write7BitEncodedInt((distance << 1) ^ (distance >> 31));
            (_last, _slope) = (sample, sample - _last);
        }
    }
}
