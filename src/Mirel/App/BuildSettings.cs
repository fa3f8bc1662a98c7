using System.Reflection;
using Engine;

namespace Mirel.App;

/// <summary>What whoever builds the game decides: <c>dotnet build -p:ContentServer=https://example.com/</c>. Empty without it.</summary>
public static class BuildSettings
{
    /// <summary>Base address, with a slash at its end. <c>--content-server URL</c> on the command line replaces it; empty means that the game stays offline.</summary>
    public static string ContentServer { get; } = CommandLine.Value("--content-server") ?? Read("ContentServer");

    /// <summary>Address of the store that offers new versions, up to the name of the game's package.</summary>
    public static string StorePage { get; } = Read("StorePage");

    /// <summary>What the crash-reporting service knows the game by.</summary>
    public static string CrashReportsKey { get; } = Read("CrashReportsKey");

    /// <summary>Host that hears how the game is used, such as "example.com:80". <c>--analytics-server HOST</c> replaces it; empty means that nothing is reported.</summary>
    public static string AnalyticsServer { get; } = CommandLine.Value("--analytics-server") ?? Read("AnalyticsServer");

    /// <summary>A second host for the most important reports; may be missing.</summary>
    public static string AnalyticsMirror { get; } = CommandLine.Value("--analytics-mirror") ?? Read("AnalyticsMirror");

    /// <summary>What the servers know the game by, 32 hexadecimal digits; test users and debug runs have a key of their own.</summary>
    public static string GetApiKey(bool isTestUser) =>
        Read(isTestUser || SysConsts.IsDebug ? "AnalyticsTestKey" : "AnalyticsKey") is { Length: > 0 } key ? key : new string('0', 32);

    private static string Read(string name) =>
        typeof(BuildSettings).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(setting => setting.Key == name)?.Value ?? "";
}
