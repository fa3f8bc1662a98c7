using System.Runtime.InteropServices;
using Kernova.Analytics;
using Kernova.CloudSave;

namespace KontagentCustomEvents;

/// <summary>What the game runs on, and a little of how the player came to it.</summary>
public sealed class McpuInfo : AnalyticsDataVO
{
    private const string SubscriptionPref = "AwsSubscriptionArn";

    public McpuInfo()
    {
        var player = SaveFacade.UserInfo;
        var traffic = TrafficDataVO.GetFromSave();
        this["device_id"] = NativeHelper.GetDeviceId();
        this["cpu"] = $"{Hardware.ProcessorName} [{Environment.ProcessorCount} cores]";
        this["gpu"] = Hardware.GraphicsName;
        this["vram"] = Hardware.GraphicsMemory;
        this["ram"] = NativeHelper.GetSystemMemory();
        this["disk_free_space"] = NativeHelper.GetFreeDiskSpace();
        this["resolution_w"] = (int)Hardware.ScreenSize.X;
        this["resolution_h"] = (int)Hardware.ScreenSize.Y;
        this["frequency"] = Hardware.RefreshRate;
        this["dpi"] = Screen.DotsPerInch;
        this["user_language"] = NativeHelper.GetLocaleId();
        this["app_language"] = GetAppLanguage();
        this["timezone"] = TimeZoneInfo.Local.GetUtcOffset(DateTime.UtcNow).TotalHours;
        this["email"] = player.Email;
        this["balance"] = player.Real?.Count ?? 0;
        this["traffic"] = $"{traffic.trafficType}";
        this["traftype"] = traffic.campaign;
        this["cloud_av"] = CloudController.Instance is { IsCloudAvailable: true } ? 1 : 0;
        this["build"] = NativeHelper.GetBuildCode();
        if (Preferences.Has(SubscriptionPref))
            this["arn"] = Preferences.GetText(SubscriptionPref);
    }

    public static DeviceInfoVO GetDeviceInfo() => new() { majorVersion = NativeHelper.GetCurrentVersion(), jsonData = new McpuInfo().GetData() };

    /// <summary>In its short form.</summary>
    public static string GetAppLanguage() =>
        Localization.GetShortLanguage(SaveFacade.MiscInfo.Settings?.Localization is { Length: > 0 } chosen ? chosen : Localization.GetSystemLanguage());

    /// <summary>Logs travel further than reports: the address of the player stays out.</summary>
    public static string GetForLog()
    {
        var data = new McpuInfo().GetData();
        data.Remove("email");
        return $"OS: {RuntimeInformation.OSDescription} [{RuntimeInformation.RuntimeIdentifier}]\nModel: {NativeHelper.GetDeviceModel()}\n{JsonConvert.SerializeObject(data, Formatting.Indented)}";
    }
}
