using System.Buffers.Binary;

namespace Kernova.Utils.Cryptography;

/// <summary>The standard CRC-32 over byte arrays, eight bytes a step.</summary>
public sealed class OptimizedCRC32
{
    private const uint kCrcPoly = 0xEDB88320;
    private const uint kInitial = 0xFFFFFFFF;
    private const int CRC_NUM_TABLES = 8;

    private static readonly uint[] Table = CreateTables();

    private uint _value = kInitial;

    public int Value => (int)~_value;

    public static int Compute(byte[] data, int offset, int count)
    {
        var crc = new OptimizedCRC32();
        crc.Update(data, offset, count);
        return crc.Value;
    }

    public static int Compute(ReadOnlySpan<byte> data)
    {
        var crc = new OptimizedCRC32();
        crc.Update(data);
        return crc.Value;
    }

    public static int Compute(byte[] data) => Compute(data, 0, data.Length);

    public static int Compute(ArraySegment<byte> block) => Compute(block.Array!, block.Offset, block.Count);

    public void Init() => _value = kInitial;

    public void Update(byte[] data, int offset, int count)
    {
        ArgumentNullException.ThrowIfNull(data);
        ArgumentOutOfRangeException.ThrowIfNegative(offset);
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(count, data.Length - offset);
        Update(data.AsSpan(offset, count));
    }

    public void Update(ReadOnlySpan<byte> rest)
    {
        uint r = _value;
        var t = Table;
        for (; rest.Length >= 8; rest = rest[8..])
        {
            r ^= BinaryPrimitives.ReadUInt32LittleEndian(rest);
            r = t[7 * 256 + (r & 0xFF)] ^ t[6 * 256 + ((r >> 8) & 0xFF)] ^ t[5 * 256 + ((r >> 16) & 0xFF)] ^ t[4 * 256 + (r >> 24)]
                ^ t[3 * 256 + rest[4]] ^ t[2 * 256 + rest[5]] ^ t[256 + rest[6]] ^ t[rest[7]];
        }
        foreach (byte b in rest)
            r = t[(r ^ b) & 0xFF] ^ (r >> 8);
        _value = r;
    }

    private static uint[] CreateTables()
    {
        var table = new uint[256 * CRC_NUM_TABLES];
        for (uint i = 0; i < 256; i++)
        {
            uint r = i;
            for (int bit = 0; bit < 8; bit++)
                r = (r & 1) == 1 ? (r >> 1) ^ kCrcPoly : r >> 1;
            table[i] = r;
        }
        for (int i = 256; i < table.Length; i++)
        {
            uint r = table[i - 256];
            table[i] = table[r & 0xFF] ^ (r >> 8);
        }
        return table;
    }
}
