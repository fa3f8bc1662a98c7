namespace Kernova.Utils;

/// <summary>Calendar time as whole Unix seconds.</summary>
public static class UnixTimeExtension
{
    public static readonly DateTime UnixEpochStartTime = DateTime.UnixEpoch;

    public static int ToUnixUtcTimeStamp(this DateTime time) => ToUnixLocalTimeStamp(time.ToUniversalTime());

    /// <summary>Counts the clock reading as it stands.</summary>
    public static int ToUnixLocalTimeStamp(this DateTime time) => (int)(time - UnixEpochStartTime).TotalSeconds;

    public static DateTime UnixTimeStampToDateTime(this int seconds) => UnixEpochStartTime.AddSeconds(seconds);
}
