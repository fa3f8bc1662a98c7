using System.Reflection;

namespace Mirel.Config;

/// <summary>What whoever builds the game decides: <c>dotnet build -p:ContentServer=https://example.com/</c>. Empty without it.</summary>
public static class BuildSettings
{
    /// <summary>
    /// Base address, with a slash at its end. <c>--content-server URL</c> on the command line replaces it; empty means that the
    /// game stays offline.
    /// </summary>
    public static string ContentServer { get; } = CommandLine.Value("--content-server") ?? Read("ContentServer");

    /// <summary>Address of the store that offers new versions, up to the name of the game's package.</summary>
    public static string StorePage { get; } = Read("StorePage");

    /// <summary>What the crash-reporting service knows the game by.</summary>
    public static string CrashReportsKey { get; } = Read("CrashReportsKey");

    /// <summary>
    /// Host that hears how the game is used, such as "example.com:80". <c>--analytics-server HOST</c> replaces it; empty means
    /// that nothing is reported.
    /// </summary>
    public static string AnalyticsServer { get; set; } = CommandLine.Value("--analytics-server") ?? Read("AnalyticsServer");

    /// <summary>A second host for the most important reports; may be missing.</summary>
    public static string AnalyticsMirror { get; } = CommandLine.Value("--analytics-mirror") ?? Read("AnalyticsMirror");

    /// <summary>
    /// Base address of the servers that keep players' saves and messages, with a slash at its end. Empty means that saves stay on
    /// the device. <c>--cloud-server URL</c> replaces it by a stand-in, which then also takes the place of the services behind it.
    /// </summary>
    public static string CloudServer { get; } = CommandLine.Value("--cloud-server") ?? Read("CloudServer");

    public static string CloudStandIn { get; } = CommandLine.Value("--cloud-server") ?? "";

    /// <summary>The player's account, by which saves follow to another device. Whatever starts the game knows it: <c>--account NAME</c>.</summary>
    public static string Account { get; } = CommandLine.Value("--account") ?? "";

    /// <summary>
    /// Base address of the services behind the game's facades (variants of content, attribution, achievements, help desk, friends), with a
    /// slash at its end; each has a folder of its own there. Empty without them. <c>--partner-server URL</c> replaces it.
    /// </summary>
    public static string PartnerServer { get; } = CommandLine.Value("--partner-server") ?? Read("PartnerServer");

    /// <summary>What the attribution service knows the game's maker by.</summary>
    public static string AttributionKey { get; } = Read("AttributionKey");

    /// <summary>What the help desk knows the game by.</summary>
    public static string HelpDeskApplication { get; } = Read("HelpDeskApplication");

    public static string HelpDeskClient { get; } = Read("HelpDeskClient");

    public static string CloudIdentityPool { get; } = Read("CloudIdentityPool");

    public static string CloudSalt { get; } = Read("CloudSalt");

    public static string CloudBucket { get; } = Read("CloudBucket") is { Length: > 0 } bucket ? bucket : "mirel-saves";

    /// <summary>Where devices register for notifications; empty where there are none.</summary>
    public static string PushApplication { get; } = Read("PushApplication") is { Length: > 0 } application
        ? application
        : CloudStandIn.Length > 0 ? "application" : "";

    /// <summary>By language: "English=topic,German=topic".</summary>
    public static Dictionary<string, string> PushTopics { get; } = (Read("PushTopics") is { Length: > 0 } topics ? topics : "English=news")
        .Split(',', StringSplitOptions.RemoveEmptyEntries)
        .Select(static topic => topic.Split('=', 2)).ToDictionary(static topic => topic[0], static topic => topic[^1]);

    /// <summary>What the servers know the game by, 32 hexadecimal digits; test users and debug runs have a key of their own.</summary>
    public static string GetApiKey(bool isTestUser) =>
        Read(isTestUser || SysConsts.IsDebug ? "AnalyticsTestKey" : "AnalyticsKey") is { Length: > 0 } key ? key : new string('0', 32);

    private static string Read(string name) =>
        typeof(BuildSettings).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(setting => setting.Key == name)?.Value ?? "";
}
