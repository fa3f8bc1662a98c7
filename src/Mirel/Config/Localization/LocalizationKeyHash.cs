using System.Text;

namespace Kernova.Utils.Cryptography;

/// <summary>The number under which the table of a language keeps the text of a key. Any thread.</summary>
public static class LocalizationKeyHash
{
    private const int ShortKey = 256;

    public static int Compute(string key)
    {
        var name = key.AsSpan().Trim();
        int size = Encoding.UTF8.GetMaxByteCount(name.Length);
        Span<byte> bytes = size <= ShortKey ? stackalloc byte[ShortKey] : new byte[size];
        return OptimizedCRC32.Compute(bytes[..Encoding.UTF8.GetBytes(name, bytes)]);
    }
}
