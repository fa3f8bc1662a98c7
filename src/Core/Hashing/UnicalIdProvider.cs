using System.Buffers.Binary;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Kernova.Utils.Cryptography;

/// <summary>Random identifiers.</summary>
public class UnicalIdProvider
{
    /// <summary>Decimal digits only.</summary>
    public static string GenerateSenderId()
    {
        long id = BinaryPrimitives.ReadInt64LittleEndian(Guid.NewGuid().ToByteArray());
        long sign = id >> 63;
        return unchecked((id + sign) ^ sign).ToString(CultureInfo.InvariantCulture);
    }

    public static string GetMD5(string text) => GetMD5(Encoding.UTF8.GetBytes(text));

    public static string GetMD5(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    public static string GenerateTrackingId() => GetMD5(Guid.NewGuid().ToString())[..16];

    public static string GenerateShortTrackingId() => GenerateTrackingId()[..8];
}
