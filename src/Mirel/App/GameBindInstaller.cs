using Bundles;
using CloudSaveSync;
using Kernova.ABTests;
using Kernova.Ad;
using Kernova.Analytics;
using Kernova.AWS;
using Kernova.AWS.S3;
using Kernova.Bundles;
using Kernova.CloudSave;
using Kernova.Connection;
using Kernova.Google;
using Kernova.MobileAttribution;
using Kernova.PlatformSocial;
using Kernova.Saves;
using Kernova.ServerMessage;
using Kernova.Services;
using Kernova.Social;
using Kernova.Support;
using Kernova.Utils.ClipBoard;
using Kernova.Utils.Compress;
using KontagentCustomEvents;
using MessagePackSys.Resolvers;
using Microsoft.Extensions.DependencyInjection;
using mirel.ABTests;
using Mirel.Debuggers;
using Scripting.Signals;
using Scripts.Scripting;
using ServerMessages;
using Support;
using ISupport = Kernova.Support.ISupport;

namespace Mirel.App;

/// <summary>
/// All services of the game, one line for each feature. What is bound first stays: the framework at the end only fills the
/// gaps, mostly with services that do nothing.
/// </summary>
public static class GameBindInstaller
{
    private static string ContentUrl => AddressOf("m3/content/");

    public static void InstallBindings(IServiceCollection services)
    {
        CrashReportInstaller.InstallBindings(services, BuildSettings.CrashReportsKey);
        SystemClipBoardInstaller.InstallBindings(services);
        LzmaCompressIntaller.InstallBindings(services);
        MessagePackInstaller.InstallBindings(services);
        InstallBundles(services);
        InstallConfigs(services);
        InstallABTests(services);
        InstallSaves(services);
        StatisticsInstaller.InstallBindings(services);
        ShopInstaller.InstallBindings(services);
        InstallLogger(services);
        InstallConnection(services);
        // The loading screen is asked first.
        services.AddSingleton<INoInternetSignalHandler, LoadingScreenDisconnectHandler>();
        InterfaceBinds.InstallBindings(services);
        InstallAnalytics(services);
        InstallCloud(services);
        MIrelScriptingInstaller.InstallBindings(services);
        InstallFilms(services);
        InstallAttribution(services);
        InstallSocial(services);
        InstallSupport(services);

        KernovaBindInstaller.InstallBindings(services);
    }

    private static void InstallBundles(IServiceCollection services)
    {
        AssetsDebugger.UseLocalAssets.ShippedValue = BuildSettings.ContentServer.Length == 0;
        GamePackages.Source = new DeliveredPackages();
        services.AddSingleton(new BundlesSettings
        {
            repositoryURL = ContentUrl,
            ABTestURL = AddressOf("m3/"),
            OfflineRepositoryPath = "m3-assets/uploads/content/",
            OfflineRepoDir = "m3-assets",
        });
    }

    private static void InstallConfigs(IServiceCollection services) => services.AddSingleton(new ConfigsSettings
    {
        serializeSettings = new() { NullValueHandling = NullValueHandling.Ignore, DefaultValueHandling = DefaultValueHandling.Ignore },
        optionalConfigs = [JConfigBalance.BALANCES_PATH],
    });

    private static void InstallABTests(IServiceCollection services)
    {
        services.AddSingleton(new ABTestsSettings(PartnerAt("variants"), BuildSettings.GetApiKey(isTestUser: false)));
        services.AddSingleton<IABTestsProvider, ServerABTestsProvider>();
    }

    private static void InstallFilms(IServiceCollection services)
    {
        services.AddSingleton<IAdAggregator, LanternShowAggregator>();
        // Only testers ever ask the second one: nobody is switched to it by themselves.
        services.AddSingleton<IAdAggregator>(static provider => provider.GetRequiredService<MockAggregator>());
        services.AddSingleton(new AdSettings([LanternShowAggregator.AggregatorType, MockAggregator.AggregatorType]));
    }

    private static void InstallSocial(IServiceCollection services)
    {
        string server = BuildSettings.PartnerServer;
        services.AddSingleton(new GraphSettings(
            server.Length == 0 ? "" : server + "social/",
            static () => BuildSettings.Account is { Length: > 0 } account ? account : SaveFacade.UserInfo.PersonId ?? ""));
        services.AddSingleton<IGraphClient, GraphClient>();
        FaceBookInstaller.InstallBindings(services, Permissions.Friends, Permissions.PublicProfile);
    }

    private static void InstallSaves(IServiceCollection services)
    {
        services.AddSingleton<ILiveGame, LiveGame>();
        services.AddSingleton(new SaveSettings(devSavePathFunc: SavesDebugger.GetDevelopSavePath));
        MirelSavesInstaller.InstallBindings(services);
    }

    private static void InstallLogger(IServiceCollection services) => services.AddSingleton(new LoggerSettings
    {
        LogDirPath = Path.Combine(Storage.DataFolder, "logs"),
        FileTimeFormat = "yyyyMMdd_HHmmss",
        LogFileMask = "mirel_{0}.log",
        MaxFileLogs = 6,
    });

    private static void InstallAnalytics(IServiceCollection services)
    {
        const string Path = "/api/v1/";
        string[] mirrored = [nameof(MessageTypes.ucc), nameof(MessageTypes.mtu), nameof(MessageTypes.mcpu), nameof(MessageTypes.apa)];
        services.AddSingleton(new AnalyticsSettings(AddressesOf(BuildSettings.AnalyticsServer), AddressesOf(BuildSettings.AnalyticsMirror), mirrored));
        services.BindSignal<TrackDownloadErrorSignal>(
            static (_, signal) => new TrackInGameErrorCommand("cluster", $"download_{signal.PackName}_error").Execute());
        services.BindSignal<FirstExecuteSignal>(static (_, _) => new TrackScriptingCommand(TrackScriptingCommand.State.first_execute).Execute());
        if (BuildSettings.AnalyticsServer.Length > 0)
        {
            services.BindSignal<InternetAvailableSignal>(static (_, _) => DisconnectAnalytics.NoteConnection());
            services.BindSignal<InternetNotAvailableSignal>(
                static (_, _) => DisconnectAnalytics.NoteLoss(GameState.IsReady ? DisconnectType.InGame : DisconnectType.OnLoading));
        }

        static string[] AddressesOf(string host) => host.Length == 0 ? [] : [host + Path];
    }

    private static void InstallCloud(IServiceCollection services)
    {
        string server = BuildSettings.CloudServer;
        string key = BuildSettings.GetApiKey(isTestUser: false);
        services.AddSingleton(new CloudSettings("autoSave", "cloud_save", compareDeltaCloudSeconds: 5, sendSaveToCloudTimeot: 180));
        services.AddSingleton(new GamesAccount(server, BuildSettings.Account));
        services.AddSingleton<ICloud, GoogleCloud>();
        services.AddSingleton(static provider => new GooglePlatform(PartnerAt("games/"), provider.GetRequiredService<GamesAccount>()));
        services.AddSingleton<IPlatformSocial>(static provider => provider.GetRequiredService<GooglePlatform>());
        services.AddSingleton<IPlayerStats>(static provider => provider.GetRequiredService<GooglePlatform>());
        services.AddSingleton<ISaveMetaFactory, MirelSaveMetaFactory>();
        services.BindSignal<UpdateFromCloudSignal>(static (_, _) => OnSaveFromCloud());
        CloudInstaller.InstallBindings(services);

        services.AddSingleton(new AwsServices(BuildSettings.CloudStandIn));
        services.AddSingleton(new IdentifySettings(
            server.Length == 0 ? "" : server + "cognito-identity/", BuildSettings.CloudIdentityPool, BuildSettings.CloudSalt));
        services.AddSingleton(new S3Settings(key, BuildSettings.CloudBucket, "save", "progress", "recovery"));
        services.AddSingleton(new SNSSettings("application", BuildSettings.PushApplication, BuildSettings.PushTopics, "AwsSubscriptionArn", "TokenDevice"));
        AwsInstaller.InstallBindings(services);
        ServerMessageInstaller.InstallBindings(services, new ServerMessageDataProvider(server.Length == 0 ? "" : $"{server}api/{key}"));

        services.AddSingleton<IReceivedStatistics, ServerStatistics>();

        services.AddSingleton<ISaveCopy, CloudCopy>();
        services.AddSingleton<ISaveCopy, SupportCopy>();
    }

    private static void InstallSupport(IServiceCollection services)
    {
        services.AddSingleton<IZendeskDataProvider, ZendeskDataProvider>();
        services.AddSingleton<ISupport, ZendeskController>();
        services.AddSingleton<ISendSupportSave, SupportSaveSender>();
        services.BindSignal<ShowSupportSignal>(static (_, signal) => new ShowSupportOnLoadCommand(signal.OnCallBack).Execute());
    }

    private static void InstallAttribution(IServiceCollection services)
    {
        services.BindSignal<ConversionDataSignal>(static (_, signal) => OnConversionData(signal));
        var settings = new AppsFlyerSDKSettings(BuildSettings.AttributionKey, SysConsts.IsDebug, NativeHelper.GetAndroidPackageName());
        AppsFlyerInstaller.InstallBindings(services, settings, PartnerAt("attribution/"));
    }

    /// <summary>It is told once how the player has found the game.</summary>
    private static void OnConversionData(ConversionDataSignal signal)
    {
        Log.Info("Receive signal with conversionData!");
        if (!BalanceManager.HasInstallSource)
            new TrackTrafficInfoCommand($"{signal.Type}", signal.CampaignName).Execute();
        BalanceManager.SetInstallSource(signal.Type == TrafficType.commercial ? signal.CampaignName ?? "" : $"{signal.Type}");
    }

    /// <summary>The player goes on from another device: nothing here belongs to that save.</summary>
    private static void OnSaveFromCloud()
    {
        SaveFacade.Instance.ClearFirstSessionFlag();
        SaveFacade.AbTests.ClearAll();
        Localization.Instance.SetLanguage(SaveFacade.MiscInfo.Settings?.Localization);
        new RemoveCachedFolderCommand(ConfigsSysConsts.PACKED_ABTESTS_FOLDER).Execute();
    }

    private static void InstallConnection(IServiceCollection services)
    {
        TokenLibObject.ICONS_URL = ContentUrl + "icons/";
        LoadAudioClipCommand.AUDIO_URL = ContentUrl;
        HttpClientInstaller.InstallBindings(services);
        services.AddSingleton(new ConnectionSettings
        {
            CheckFileRepoURL = ContentUrl,
            CheckInternetBehaviour = ConnectionCheckBehaviour.ErrorLogs,
        });
    }

    /// <summary>Empty without a server.</summary>
    private static string AddressOf(string folder) => BuildSettings.ContentServer is { Length: > 0 } server ? server + folder : "";

    /// <summary>Each partner has a folder of its own on the server; empty without one.</summary>
    private static string PartnerAt(string folder) => BuildSettings.PartnerServer is { Length: > 0 } server ? server + folder : "";
}
