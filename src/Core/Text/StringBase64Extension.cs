/*
 * Converts text to Base64 and back through its UTF-8 bytes; decoding malformed Base64 throws a
 * FormatException.
 */
using System.Text;

namespace Kernova.Extensions;

public static class StringBase64Extension
{
    public static string EncodeToBase64(this string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));

    public static string DecodeFromBase64(this string text) => Encoding.UTF8.GetString(Convert.FromBase64String(text));
}
