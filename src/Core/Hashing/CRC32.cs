using System.Buffers;

namespace Kernova.Utils.Cryptography;

/// <summary>
/// A running CRC-32 over buffers and streams, also in unusual forms. For whole byte arrays there is <see cref="OptimizedCRC32"/>.
/// </summary>
public class CRC32
{
    private const int BUFFER_SIZE = 1 << 17;

    /// <summary>From here on joining two checksums takes less time than going through the bytes.</summary>
    private const int LongBlock = 1 << 14;

    private const uint StandardPolynomial = 0xEDB88320;

    private readonly uint _dwPolynomial;
    private readonly bool _reverseBits;
    private readonly uint[] _crc32Table = new uint[256];
    private uint _register = uint.MaxValue;

    public CRC32(bool reverseBits = false) : this(unchecked((int)StandardPolynomial), reverseBits)
    {
    }

    /// <param name="polynomial">Reflected.</param>
    /// <param name="reverseBits">Highest bit first, as bzip2 has it.</param>
    public CRC32(int polynomial, bool reverseBits)
    {
        _dwPolynomial = (uint)polynomial;
        _reverseBits = reverseBits;
        for (uint i = 0; i < 256; i++)
        {
            uint value = i;
            for (int bit = 0; bit < 8; bit++)
                value = (value & 1) == 1 ? (value >> 1) ^ _dwPolynomial : value >> 1;
            if (reverseBits)
                _crc32Table[ReverseBits(i) >> 24] = ReverseBits(value);
            else
                _crc32Table[i] = value;
        }
    }

    /// <summary>Counted by the last stream and by the buffers since.</summary>
    public long TotalBytesRead { get; private set; }

    public int Crc32Result => (int)~_register;

    public int GetCrc32(Stream input) => GetCrc32AndCopy(input, null);

    /// <summary>Goes on from what was fed before.</summary>
    public int GetCrc32AndCopy(Stream input, Stream? output)
    {
        if (input is null)
            throw new ArgumentNullException(nameof(input), "The input stream must not be null.");
        TotalBytesRead = 0;
        byte[] buffer = ArrayPool<byte>.Shared.Rent(BUFFER_SIZE);
        try
        {
            for (int count; (count = input.Read(buffer, 0, BUFFER_SIZE)) > 0;)
            {
                SlurpBlock(buffer, 0, count);
                output?.Write(buffer, 0, count);
            }
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
        }
        return Crc32Result;
    }

    public void SlurpBlock(byte[] block, int offset, int count)
    {
        if (block is null)
            throw new ArgumentNullException(nameof(block), "The data buffer must not be null.");
        if (count >= LongBlock && _dwPolynomial == StandardPolynomial && !_reverseBits)
        {
            Combine(OptimizedCRC32.Compute(block, offset, count), count);
        }
        else
        {
            for (int i = 0; i < count; i++)
                UpdateCRC(block[offset + i]);
        }
        TotalBytesRead += count;
    }

    public void UpdateCRC(byte b) => _register = _reverseBits
        ? _crc32Table[(_register >> 24) ^ b] ^ (_register << 8)
        : _crc32Table[(_register ^ b) & 0xFF] ^ (_register >> 8);

    public void UpdateCRC(byte b, int n)
    {
        while (n-- > 0)
            UpdateCRC(b);
    }

    /// <summary>One step from a register of the caller's.</summary>
    public int ComputeCrc32(int W, byte B) => (int)(_crc32Table[(W ^ B) & 0xFF] ^ ((uint)W >> 8));

    /// <summary>Goes on as if the block with this checksum and length had been fed.</summary>
    public void Combine(int crc, int length)
    {
        if (length == 0)
            return;
        // A block of zero bytes changes the register like a product with a matrix of bits; squaring it doubles the block.
        var matrix = new uint[32];
        var square = new uint[32];
        matrix[0] = _dwPolynomial;
        for (int i = 1; i < 32; i++)
            matrix[i] = 1u << (i - 1);
        Square(matrix, square);
        Square(square, matrix);

        uint result = ~_register;
        for (uint left = (uint)length; left != 0; left >>= 1)
        {
            Square(matrix, square);
            (matrix, square) = (square, matrix);
            if ((left & 1) == 1)
                result = Multiply(matrix, result);
        }
        _register = ~(result ^ (uint)crc);
    }

    public void Reset() => _register = uint.MaxValue;

    private static void Square(uint[] matrix, uint[] result)
    {
        for (int i = 0; i < 32; i++)
            result[i] = Multiply(matrix, matrix[i]);
    }

    private static uint Multiply(uint[] matrix, uint vector)
    {
        uint sum = 0;
        for (int i = 0; vector != 0; i++, vector >>= 1)
        {
            if ((vector & 1) == 1)
                sum ^= matrix[i];
        }
        return sum;
    }

    private static uint ReverseBits(uint value)
    {
        uint reversed = 0;
        for (int i = 0; i < 32; i++, value >>= 1)
            reversed = (reversed << 1) | (value & 1);
        return reversed;
    }
}
