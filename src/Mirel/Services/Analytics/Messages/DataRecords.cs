/*
 * Holds the plain records that callers fill in and the message creators read. Records with
 * subtypes derive from AbstractSubTypesVo, by which the base creator knows that it has to send
 * "st1" to "st3".
 */
namespace Kernova.Analytics;

/// <summary>What callers fill in for a message.</summary>
public abstract class AbstractDataVO
{
    /// <summary>Anything else worth knowing. The message adds its own entries to it.</summary>
    public Dictionary<string, string>? jsonData { get; set; }
}

public abstract class AbstractSubTypesVo : AbstractDataVO
{
    public string? subtype1 { get; set; }

    public string? subtype2 { get; set; }

    public string? subtype3 { get; set; }
}

public sealed class AppAddedVO : AbstractDataVO
{
    public string? uniqueTrackingTag { get; set; }

    public string? shortUniqueTrackingTag { get; set; }
}

public sealed class DeviceInfoVO : AbstractDataVO
{
    public string? majorVersion { get; set; }
}

public sealed class PageRequestVO : AbstractDataVO
{
    public int QueueCount { get; set; }
}

public sealed class CustomEventVO : AbstractSubTypesVo
{
    public string? eventName { get; set; }

    /// <summary>
    /// Null leaves the parameter out, while 0 is sent as "0".
    /// </summary>
    public int? eventValue { get; set; }

    public uint? playerLevel { get; set; }
}

public sealed class InsVO : AbstractSubTypesVo
{
    public string? r { get; set; }

    public int u { get; set; }
}

/// <summary>
/// Mtu sends the name and not the number, so renaming a member changes what the server gets:
/// credits goes out as "credits".
/// </summary>
public enum TransactionType
{
    direct = 0,
    indirect = 1,
    advertisement = 2,
    credits = 3,
    other = 4,
}

public sealed class RevenueVO : AbstractSubTypesVo
{
    /// <summary>Not sent.</summary>
    public string? userId { get; set; }

    public TransactionType? type { get; set; }

    public int value { get; set; }
}

public sealed class ThirdPartyVO : AbstractSubTypesVo
{
    public string? type { get; set; }

    public string? shortUniqueTrackingTag { get; set; }
}
