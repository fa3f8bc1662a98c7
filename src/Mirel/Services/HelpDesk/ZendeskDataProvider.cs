/*
 * Gathers what the help desk is told besides the letter itself: ids and address from the build
 * settings, the player from the save, and a text about version and device. The player's status
 * comes from comparing the total spent with the limits in a config.
 */
using System.Runtime.InteropServices;
using Kernova.CloudSave;
using Kernova.Support;

namespace Support;

/// <summary>Tells the support who the player is and on what the game runs.</summary>
public sealed class ZendeskDataProvider : IZendeskDataProvider
{
    private const string Product = "mirel";
    /// <summary>
    /// Stands in when the config is missing or no limit lies below the sum. With limits 0 and 10, a
    /// player who has spent 0 gets this, 10 gets the name at 0, and 10.5 the name at 10.
    /// </summary>
    private const string UnknownStatus = "unkown";

    public string ApplicationId => BuildSettings.HelpDeskApplication;

    /// <summary>
    /// Stays empty without a server, instead of becoming a bare "help/". The server's address needs
    /// a slash at its end, as the path is simply appended.
    /// </summary>
    public string Url => BuildSettings.PartnerServer.Length == 0 ? "" : BuildSettings.PartnerServer + "help/";

    public string AuthClientId => "mobile_sdk_client_" + BuildSettings.HelpDeskClient;

    /// <summary>
    /// Computed anew on each call. ZendeskController asks once, while initializing, so later
    /// purchases or a change of the cloud's state don't show in its letters.
    /// </summary>
    public IReadOnlyDictionary<long, string> GetCustomFields() => new OrderedDictionary<long, string>
    {
        [23695031] = SaveFacade.UserInfo.PersonId ?? "",
        [23688142] = "Android",
        [23687992] = Product,
        [25965555] = GetUserStatus(SaveFacade.UserInfo.TotalPurchasesCost),
        [360014929939] = GetAdditionalInfo(),
    };

    /// <summary>By what the player has spent.</summary>
    public static string GetUserStatus(float spent) =>
        ConfigManager.GetResourcesConfig<JConfigZendeskStatusLimits>(JConfigZendeskStatusLimits.CONFIG_PATH) is { } limits
            ? limits.Levels.Where(level => level.Key < spent).Select(static level => level.Value).FirstOrDefault(UnknownStatus)
            : UnknownStatus;

    /// <summary>
    /// One text of several lines; version 1.2 with build 34 starts it as "v1.2.34".
    /// </summary>
    private static string GetAdditionalInfo() =>
        $"v{NativeHelper.GetCurrentVersion()}.{NativeHelper.GetBuildCode()}\n"
        + $"OS: {RuntimeInformation.OSDescription} [{RuntimeInformation.RuntimeIdentifier}]\nMODEL: {NativeHelper.GetDeviceModel()}\n"
        + $"CPU: {Hardware.ProcessorName} [{Environment.ProcessorCount} cores]\nGPU: {Hardware.GraphicsName} [{Hardware.GraphicsMemory} vram]\nRAM: {NativeHelper.GetSystemMemory()}\n"
        + $"CLOUD: {(CloudController.Instance.IsCloudAvailable ? "ON" : "OFF")}";
}

/// <summary>What the support calls players by how much they have spent.</summary>
public sealed class JConfigZendeskStatusLimits([JsonProperty("levels")] Dictionary<float, string>? levels) : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "rules/zendeskstatus";

    /// <summary>From the highest sum downwards; each is for those who have spent more.</summary>
    public KeyValuePair<float, string>[] Levels { get; } = [.. (levels ?? []).OrderByDescending(static level => level.Key)];
}
