using AutoFix;
using Initialization;
using Kernova.ABTests;
using Kernova.Analytics;
using Kernova.Bundles;
using Kernova.CloudSave;
using Kernova.Connection;
using Kernova.Google;
using Kernova.PlatformSocial;
using Kernova.ServerMessage;
using KontagentCustomEvents;
using Microsoft.Extensions.DependencyInjection;
using Mirel.Debuggers;
using Mirel.Tutorial;

namespace Mirel.App;

/// <summary>
/// All steps of the start, in their order. Each needs some that stand before it. A step that fails is logged and the start
/// goes on. A new one is a line at its place.
/// </summary>
public sealed class StartQueue : ProgressQueueCommand
{
    /// <summary>In milliseconds. An update that takes longer counts from the next start on, a message as soon as it is there.</summary>
    private const uint PatienceWithServer = 4000;

    private readonly InitBundlesModelCommand _versions = new();
    private readonly ActualizeConfigsUpdatesCommand _update = new();
    private readonly bool _opensPlace;

    private StartQueue(string name, bool opensPlace = false) : base(name) => _opensPlace = opensPlace;

    private static ProgressSettings Zero => new(0, isFake: false);

    /// <summary>From the first picture to the first place, or to a level where the command line names one.</summary>
    public static StartQueue Create()
    {
        var root = new StartQueue("Root Queue", opensPlace: !LevelsInOrder.IsWanted);
        root.AddProgress(root.Birth(), Real(10));
        if (!root._opensPlace)
        {
            root.AddProgress(Fill("Second Queue", root.AddServices, AddInterface), Real(90));
            root.AddProgress(new StartLevelsCommand(), Zero);
            return root;
        }
        root.AddProgress(new ProgressQueueCommand(new ShowIntroComixAsyncCommand()), Real(10));
        root.AddProgress(Fill("Second Queue", AddLoadingScreen, root.AddServices, AddInterface, AddPlace), Real(90));
        root.AddProgress(new HideLoadingAndDispatchReadyCommand(), Zero);
        return root;
    }

    /// <summary>Only the services, without anything on screen; for tools and tests.</summary>
    public static StartQueue CreateForServices()
    {
        var root = new StartQueue("Services");
        root.AddProgress(root.Birth());
        root.AddProgress(Fill("Second Queue", root.AddServices));
        return root;
    }

    private static ProgressSettings Real(float percents) => new(percents, isFake: false);

    private static ProgressQueueCommand Fill(string name, params ReadOnlySpan<Action<ProgressQueueCommand>> parts)
    {
        var queue = new ProgressQueueCommand(name);
        foreach (var add in parts)
            add(queue);
        return queue;
    }

    private ProgressQueueCommand Birth() => Fill("Birth Queue", queue =>
    {
        queue.AddProgress(Fill("Disk setup start queue", disk =>
        {
            SavesDebugger.TryClearCacheAtStart();
            disk.AddProgress(new RemoveOldWebContentCommand());
            disk.AddProgress(new RemoveBrokenDownloadsCommand());
            disk.AddProgress(new CheckDiskSpaceCommand());
            if (_opensPlace)
                disk.AddProgress(new CreateLoadLockFileCommand());
            disk.AddCompleteHandler(_ => TrackLoadingCommand.CompletePhaseWithTime(M3LoadingPhaseTypes.Get(M3PhaseName.SETUP_DISK_START), disk.ExecuteTime));
        }));
        queue.AddProgress(new CheckInternetCommand(), new(3));
        queue.AddProgress(_versions, new(3));
        queue.AddProgress(new LoadOrCreateLocalSaveCommand());
        queue.AddProgress(new VersionMigrationCommand());
        queue.AddProgress(new IdentifyCommand());
        queue.AddProgress(new InitLocalizationsCommand(), new(4, fakeTime: 500));
        queue.AddProgress(new PreInitAnalyticCommand(GameServices.Provider.GetRequiredService<AnalyticsSettings>()));
        if (_opensPlace)
            queue.AddProgress(new InitGDPRCommand());
        queue.AddProgress(new LoadSoundBanks());
        queue.AddProgress(
            new BoxCommand(
                Fill("Cloud Queue", static cloud =>
                {
                    cloud.AddProgress(new AuthenticatePlatformSocialCommand(), new(30));
                    cloud.AddProgress(new LoadCloudProgressCommand(), new(50));
                    cloud.AddProgress(new UnlockUnaccountedAchievementsCommand());
                    // The save may be another one now, and an older one.
                    cloud.AddProgress(new VersionMigrationCommand());
                    cloud.AddProgress(new IdentifyCommand());
                }),
                Fill("Content Queue", content =>
                {
                    if (AssetsDebugger.UseLocalAssets)
                        return;
                    content.AddProgress(new CheckForceUpdateCommand(), new(20));
                    content.AddProgress(new PatientDecoratorCommand(_update, PatienceWithServer), new(80));
                })),
            Real(40));
    });

    private static void AddLoadingScreen(ProgressQueueCommand queue)
    {
        queue.AddProgress(new InitLoadingScreenCommand());
        queue.AddProgress(GameInterface.PrepareWindows());
    }

    private void AddServices(ProgressQueueCommand queue)
    {
        queue.AddProgress(new PatientDecoratorCommand(new GetServerMessagesCommand(), PatienceWithServer));
        if (_opensPlace)
            queue.AddProgress(new CheckSupportOnLoadCommand());
        queue.AddProgress(new CheckDiskSpaceCommand(acceptsLittle: true));
        queue.AddProgress(new CheckRecoveryCommand());
        queue.AddProgress(new InitAnalyticCommand());
        queue.AddProgress(new NoLockDecoratorCommand(new TrackPlayerStatsCommand(GooglePlatform.Key)), Zero);
        queue.AddProgress(new NoLockDecoratorCommand(new TrackSaveInfoCommand()), Zero);
        queue.AddProgress(new InitABTestsCommand(), Real(10));
        queue.AddProgress(new LoadApplicationSettingsCommand());
        queue.AddProgress(new InitTemplatesCommand());
        queue.AddProgress(new InitAudioManagerCommand());
        queue.AddProgress(new RemapGrindItemsCommand());
        queue.AddProgress(new InitStatsCommand(GameServices.Provider.GetRequiredService<IReceivedStatistics>()));
        queue.AddProgress(new InitAdsCommand());
        queue.AddProgress(new RunQuestLinesCommand());
        queue.AddProgress(new InitializeOffersCommand());
        queue.AddProgress(new InitEconomyCommand());
        queue.AddProgress(new SetupFirstSessionInventoryCommand());
        queue.AddProgress(new NoLockDecoratorCommand(new LoadBankCommand(silentMode: true)), Zero);
        queue.AddProgress(new InitializeSupportCommand());
        queue.AddProgress(new NoLockDecoratorCommand(new WaitForServerVersionCommand(_versions, _update)), Zero);
        queue.AddProgress(new NoLockDecoratorCommand(new LoadAutoFixesCommand()), Zero);
        queue.AddProgress(new InitGameLogicCommand());
        queue.AddProgress(new MakeProgressMigrationCommand());
        queue.AddProgress(new InitViralModelCommand());
    }

    private static void AddInterface(ProgressQueueCommand queue)
    {
        queue.AddProgress(new InitInterfaceControllerCommand());
        queue.AddProgress(new InitializeFeaturesCommand());
        queue.AddProgress(new InitializeTutorialsManagerCommand());
        queue.AddProgress(new PreloadUIBundlesCommand());
        queue.AddProgress(new InitLoadingScreenTipsCommand());
    }

    private static void AddPlace(ProgressQueueCommand queue)
    {
        queue.AddProgress(new LoadStartLocation(), Real(30));
        queue.AddProgress(new WaitUntilComicsCommand());
    }
}
