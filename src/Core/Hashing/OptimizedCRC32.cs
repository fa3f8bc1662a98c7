/*
 * Wraps Crc32 of System.IO.Hashing and returns checksums as int. The static Compute methods handle
 * a whole block, while an instance gathers pieces through Update until Init starts it over.
 */
using System.IO.Hashing;

namespace Kernova.Utils.Cryptography;

/// <summary>The standard CRC-32, at once or piece by piece.</summary>
public sealed class OptimizedCRC32
{
    private readonly Crc32 _running = new();

    /// <summary>
    /// Reading does not reset the state, so more data may follow. Checksums from 0x80000000 up
    /// appear negative.
    /// </summary>
    public int Value => (int)_running.GetCurrentHashAsUInt32();

    public static int Compute(byte[] data, int offset, int count)
    {
        var crc = new OptimizedCRC32();
        crc.Update(data, offset, count);
        return crc.Value;
    }

    public static int Compute(ReadOnlySpan<byte> data) => (int)Crc32.HashToUInt32(data);

    public static int Compute(byte[] data) => Compute(data, 0, data.Length);

    public static int Compute(ArraySegment<byte> block) => Compute(block.Array!, block.Offset, block.Count);

    public void Init() => _running.Reset();

    public void Update(byte[] data, int offset, int count)
    {
        ArgumentNullException.ThrowIfNull(data);
        ArgumentOutOfRangeException.ThrowIfNegative(offset);
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        // Comparing with the remaining length avoids overflow in offset + count, and also rejects
        // an offset beyond the end, where the difference is negative.
        ArgumentOutOfRangeException.ThrowIfGreaterThan(count, data.Length - offset);
        Update(data.AsSpan(offset, count));
    }

    public void Update(ReadOnlySpan<byte> data) => _running.Append(data);
}
