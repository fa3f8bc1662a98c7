using Engine;
using Kernova.Utils.ClipBoard;
using Kernova.Utils.Files;

namespace Kernova.Utils;

/// <summary>
/// What the game knows of its device and its own build. A desktop has no app store and no connectivity service: there the
/// answers are those of a fixed build.
/// </summary>
public static class NativeHelper
{
    private const string DEFAULT_VERSION = "2.33";
    private const string DEFAULT_BUILD_CODE = "700";
    private const string DEFAULT_TIMEZONE = "Europe/Moscow";
    private const string DEFAULT_LOCALE = "ru_RU";
    private const string DEFAULT_COUNTRY_CODE = "RU";
    private const string DEFAULT_COUNTRY_CURRENCY_CODE = "RUR";
    private const string PackageName = "com.velbrook.mirel";
    private const string DeviceIdKey = "kernova.device_id";

    private static string? _currentRevision;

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

    public static string GetCurrentVersion() => DEFAULT_VERSION;

    public static string GetBuildCode() => DEFAULT_BUILD_CODE;

    public static string GetAndroidPackageName() => PackageName;

    public static string GetLocaleId() => DEFAULT_LOCALE;

    public static string GetTimeZone() => DEFAULT_TIMEZONE;

    public static string GetCountryCode() => DEFAULT_COUNTRY_CODE;

    public static string GetCountryCurrencyCode() => DEFAULT_COUNTRY_CURRENCY_CODE;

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

    /// <summary>In bytes; 0 when it cannot be read.</summary>
    public static long GetFreeDiskSpace() => Storage.FreeSpace;

    public static bool IsFastTypeConnection() => false;

    public static void WriteStringToClipboard(string text) => ClipBoardFacade.SetText(text);
}
