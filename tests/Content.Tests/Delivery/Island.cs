using ContentBuilder.Packs;
using Kernova;
using Kernova.ABTests;
using Kernova.Bundles;
using Kernova.Commands;
using Kernova.Configs;
using Kernova.Connection;
using Kernova.Services;
using Kernova.Signals;
using Kernova.Utils;
using Kernova.Utils.Compress;
using Kernova.Utils.Files;
using MessagePackSys.Resolvers;
using Microsoft.Extensions.DependencyInjection;
using mirel.ABTests;
using Mirel.Content;
using Mirel.Persistence;
using Mirel.Travel;

namespace Delivery;

/// <summary>A small game with a few places, its content server, and a device that can be started again and again.</summary>
internal sealed class Island : IDisposable
{
    private readonly string _shipped = Directory.CreateTempSubdirectory("shipped-").FullName;
    private readonly string _served = Directory.CreateTempSubdirectory("served-").FullName;
    private readonly string _ownContent = Storage.ContentFolder;
    private Game _game = new();
    private ServiceProvider? _services;

    public Island()
    {
        Sources.Write("configs/clusters.json", """{ "packs": { "builtInScenes": ["home"], "mill": ["mill", "pond"], "forest": ["forest"], "forest-edge": ["edge"] } }""");
        Sources.Write("configs/notice.json", """{ "text": "as shipped" }""");
        Sources.Write("localization/English.csv", "As shipped,notice");
        foreach (string place in (string[])["home", "mill", "pond", "forest", "edge"])
            WritePlace(place, "as shipped");
        Ship();
        Publish();
        Server.Folder = _served;
    }

    public Sources Sources { get; } = new();

    public RawServer Server { get; } = new();

    /// <summary>Answers of the player to come; without any the notices stay open.</summary>
    public Queue<Action?> Answers { get; } = new();

    /// <summary>Notices that the player has seen.</summary>
    public List<object> Notices { get; } = [];

    public string Served => _served;

    /// <summary>What a record says now.</summary>
    public string? Notice => (string?)ConfigManager.GetRawConfig("notice")?["text"];

    public static string At(string name) => Path.Combine(Storage.DataFolder, name);

    public void WritePlace(string place, string text)
    {
        Sources.Write($"packages/locationsBundles/{place}.package/templates/scenes/{place}.xml", $"""<Scene><Object name="{text}"/></Scene>""");
        Sources.Write($"packages/locationsBundles/{place}.package/files/{place}.txt", text);
    }

    /// <summary>Builds the content and puts it beside the game.</summary>
    /// <param name="withPlaces">Those that are not built in come along as archives.</param>
    public void Ship(bool withPlaces = false)
    {
        Assert.Empty(Sources.Build());
        Directory.Delete(_shipped, recursive: true);
        FileFacade.Instance ??= new FileFacade(new SignalBus(), new NativeFiles());
        FileFacade.CopyDirectory(Sources.Output, _shipped, overwrite: true);
        if (!withPlaces)
            Directory.Delete(Path.Combine(_shipped, BundlesSysConst.CLUSTERS_GAME_FOLDER), recursive: true);
    }

    /// <summary>Builds the content and puts it on the server.</summary>
    public VersionFile Publish(bool withUpdate = false)
    {
        Assert.Empty(Sources.Build());
        return Publishing.Run(Sources.Output, NativeHelper.GetCurrentVersion(), _served, withUpdate);
    }

    public string VersionPath => Path.Combine(_served, "Version_android" + NativeHelper.GetCurrentVersion());

    /// <summary>Starts the game anew on the same device.</summary>
    public Island Start(bool online = true, bool local = false)
    {
        Stop();
        _game = new Game();
        Storage.ContentFolder = _shipped;
        Assets.UseFolder(_shipped);
        AssetsDebugger.UseLocalAssets.ShippedValue = local;
        var services = new ServiceCollection();
        services.AddSingleton(new BundlesSettings { repositoryURL = Server.Address, ABTestURL = Server.Address });
        services.AddSingleton(new ConnectionSettings
        {
            CheckFileRepoURL = online ? Server.Address : "",
            CheckInternetBehaviour = ConnectionCheckBehaviour.ErrorLogs,
            RetryCheckInternetTimeoutInSeconds = 0,
        });
        services.AddSingleton(new ABTestsSettings(Server.Address + "variants", "key"));
        services.AddSingleton<IABTestsProvider, ServerABTestsProvider>();
        HttpClientInstaller.InstallBindings(services);
        LzmaCompressIntaller.InstallBindings(services);
        MessagePackInstaller.InstallBindings(services);
        MirelSavesInstaller.InstallBindings(services);
        services.BindSignal<NoticeDownloadErrorSignal>((_, signal) => Show(signal, signal.OnAccept));
        services.BindSignal<NoInternetSignal>((_, signal) => Show(signal, signal.OnRetry));
        KernovaBindInstaller.InstallBindings(services);
        _services = services.BuildServiceProvider();
        _services.StartServices();
        SynchronousDateTime.Synchronize();
        SaveFacade.Instance.CreateEmptySave();
        Run(new CheckInternetCommand());
        Run(new InitBundlesModelCommand());
        Run(new ActualizeConfigsUpdatesCommand());
        ConfigManager.SetReady();
        return this;
    }

    /// <summary>The connection comes back.</summary>
    public void GoOnline()
    {
        ConnectionFacade.Settings.CheckFileRepoURL = Server.Address;
        Run(new CheckInternetCommand());
    }

    public T Run<T>(T command) where T : ICommand
    {
        command.Execute();
        StepUntil(() => command.Complete);
        return command;
    }

    public void StepUntil(Func<bool> condition) => Patience.Until(condition, () => _game.Step());

    /// <summary>Goes to a place.</summary>
    /// <returns>What is written there; null when it does not open.</returns>
    public string? Visit(string place)
    {
        if (!Run(PreparePackContentCommand.GetForLocation(place)).Success || !Run(LoadSceneFromBundleCommand.GetForScene(place)).Success)
            return null;
        Scene? scene = null;
        _game.Scenes.Load(place, loaded => scene = loaded);
        StepUntil(() => scene is not null);
        string text = scene!.RootObjects[0].Name;
        _game.Scenes.Unload(scene!);
        BundlesCache.UnloadSceneBundle(withContainedAssets: true);
        return text;
    }

    public void Dispose()
    {
        Stop();
        Server.Dispose();
        Sources.Dispose();
        AssetsDebugger.UseLocalAssets.ShippedValue = true;
        AssetsDebugger.UseSourceLocations.ShippedValue = false;
        Storage.ContentFolder = _ownContent;
        Assets.UseFolder(_ownContent);
        TravelNeighbours.Course = new Beginner();
        Directory.Delete(_shipped, recursive: true);
        Directory.Delete(_served, recursive: true);
        Directory.Delete(Storage.DataFolder, recursive: true);
    }

    private void Stop()
    {
        _services?.Dispose();
        _game.Dispose();
    }

    private void Show(object notice, Action tryAgain)
    {
        Notices.Add(notice);
        if (!Answers.TryDequeue(out var first))
            return;
        first?.Invoke();
        tryAgain();
    }

    private sealed class Beginner : IPlayerCourse;
}
