using System.Globalization;
using Kernova.Utils.ClipBoard;
using Kernova.Utils.Files;

namespace Kernova.Utils;

/// <summary>What the game knows of its device and its own build.</summary>
public static class NativeHelper
{
    private const string INVALID_COUNTRY_CURRENCY_CODE = "Invalid currency code";
    private const string DEFAULT_LOCALE = "en_US";
    private const string PackageName = "com.velbrook.mirel";
    private const string DeviceIdKey = "kernova.device_id";

    private static readonly Version Version = typeof(NativeHelper).Assembly.GetName().Version!;

    private static string? _currentRevision;

    private static RegionInfo? Region
    {
        get
        {
            string locale = GetLocaleId().Replace('_', '-');
            return CultureInfo.GetCultureInfo(locale).IsNeutralCulture ? null : new RegionInfo(locale);
        }
    }

    /// <summary>Made once and kept, 32 hexadecimal digits.</summary>
    public static string GetDeviceId()
    {
        if (!Preferences.Has(DeviceIdKey))
        {
            Preferences.Set(DeviceIdKey, Guid.NewGuid().ToString("N"));
            Preferences.Save();
        }
        return Preferences.GetText(DeviceIdKey);
    }

    public static string GetCurrentVersion() => Version.ToString(2);

    public static string GetBuildCode() => $"{Version.Build}";

    public static string GetAndroidPackageName() => PackageName;

    /// <summary>What the maker calls the computer; "PC" where the system doesn't tell.</summary>
    public static string GetDeviceModel()
    {
        const string LinuxName = "/sys/class/dmi/id/product_name";
        return File.Exists(LinuxName) && File.ReadAllText(LinuxName).Trim() is { Length: > 0 } name ? name : "PC";
    }

    /// <summary>Such as "en_US", also where the system names no language.</summary>
    public static string GetLocaleId() => CultureInfo.CurrentCulture.Name is { Length: > 0 } name ? name.Replace('-', '_') : DEFAULT_LOCALE;

    /// <summary>Such as "Europe/Berlin".</summary>
    public static string GetTimeZone()
    {
        string zone = TimeZoneInfo.Local.Id;
        return TimeZoneInfo.TryConvertWindowsIdToIanaId(zone, out string? name) ? name : zone;
    }

    /// <summary>Two letters; empty for a locale without a country.</summary>
    public static string GetCountryCode() => Region?.TwoLetterISORegionName ?? "";

    /// <summary>Three letters, unless there is no currency: the system knows Antarctica by "XXX", and whole continents by signs.</summary>
    public static string GetCountryCurrencyCode() =>
        Region?.ISOCurrencySymbol is { } code and not "XXX" && code.All(char.IsAsciiLetterUpper) ? code : INVALID_COUNTRY_CURRENCY_CODE;

    /// <summary>From the file Revision: "1_prod" is 1, "1_dev" is 1(dev).</summary>
    public static string GetCurrentRevision()
    {
        if (_currentRevision.IsFilled())
            return _currentRevision;
        if (!FileFacade.LoadTextFile(Path.Combine(Storage.ContentFolder, "Revision"), out string? text))
        {
            Log.Error("NativeHelper: GetCurrentRevision Error reading revision file");
            return "err()";
        }
        string[] parts = text.Split('_');
        string branch = parts.Length > 1 ? parts[1] : "";
        return _currentRevision = branch == "prod" ? parts[0] : $"{parts[0]}({branch})";
    }

    /// <summary>In bytes.</summary>
    public static long GetFreeDiskSpace() => Storage.FreeSpace;

    /// <summary>In megabytes.</summary>
    public static int GetSystemMemory() => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    public static bool IsFastTypeConnection() => false;

    public static void WriteStringToClipboard(string text) => ClipBoardFacade.SetText(text);
}
