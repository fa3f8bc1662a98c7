using Kernova.ABTests;
using Kernova.Ad;
using Kernova.Analytics;
using Kernova.Bundles;
using Kernova.Connection;
using Kernova.IAP;
using Kernova.Isometry;
using Kernova.MobileAttribution;
using Kernova.PlatformSocial;
using Kernova.Saves;
using Kernova.Social;
using Kernova.Support;
using Kernova.Utils.ClipBoard;
using Kernova.Utils.Compress;
using Kernova.Utils.Files;
using Kernova.Utils.Serialize;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.Services;

/// <summary>
/// Registers the services of the framework. It runs after the game's own installer: what that has bound stays, only
/// the gaps are filled.
/// </summary>
public static class KernovaBindInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<SignalBus>();
        BugTrackerInstaller.InstallBindings(services);
        ClipBoardInstaller.InstallBindings(services);
        CompressIntaller.InstallBindings(services);
        TypeRegistratorInstaller.InstallBindings(services);
        services.TryAddSingleton<ILocationCoordProvider>(static _ => new IsoCoordProvider(IsoCoordProvider.defaultCellSize));
        services.AddEager<Iso>();
        UtilsInstaller.InstallBindings(services);
        BundlesInstaller.InstallBindings(services);
        ConfigsInstaller.InstallBindings(services);
        ABTestsInstaller.InstallBindings(services);
        SaveInstaller.InstallBindings(services);
        LoggerInstaller.InstallBindings(services);
        AnalyticsInstaller.InstallBindings(services);
        ConnectionInstaller.InstallBindings(services);
        AdInstaller.InstallBindings(services);
        SupportInstaller.InstallBindings(services);
        IAPInstaller.InstallBindings(services);
        AttributionInstaller.InstallBindings(services);
        SocialInstaller.InstallBindings(services);
        PlatformSocialInstaller.InstallBindings(services);
        KernovaSignalsInstaller.InstallBindings(services);
    }
}
