using Kernova.BugTracking;
using Kernova.Bundles;
using Kernova.Configs;
using Kernova.Logger;
using Kernova.Services;
using Kernova.Utils.Math;
using MessagePackSys.Resolvers;
using Microsoft.Extensions.DependencyInjection;
using Mirel.Location.Config;
using Newtonsoft.Json.Linq;

namespace Mirel.Tests.Location;

/// <summary>A place of 12 × 12 cells with kinds that the test writes itself. Their pictures are the game's.</summary>
internal sealed class PlaceUnderTest : IConfigsUpdateNameProvider, ILoggerTarget, IDisposable
{
    private readonly Game _game = new();
    private readonly ServiceProvider _services;
    private readonly List<(string Name, string Json)> _records = [];

    public PlaceUnderTest()
    {
        InterfaceNeighbours.Reset();
        LocationNeighbours.Reset();
        SynchronousDateTime.Synchronize();
        EngineLog.Written += Hear;
        var services = new ServiceCollection();
        services.AddSingleton<IConfigsUpdateNameProvider>(this);
        services.AddSingleton<ILoggerTarget>(this);
        MessagePackInstaller.InstallBindings(services);
        MirelSavesInstaller.InstallBindings(services);
        KernovaBindInstaller.InstallBindings(services);
        _services = services.BuildServiceProvider();
        _services.StartServices();
        SynchronousDateTime.Synchronize();
        SaveFacade.Instance.CreateEmptySave();
    }

    public JConfigLocation Place { get; } = new() { Self = "location/test", Size = new Vector2IntSys(12, 12) };

    public LocationController Location { get; private set; } = null!;

    public List<string> Faults { get; } = [];

    public TokenCachedLocation Saved => SaveFacade.Locations.GetOrCreateLocation("location/test");

    /// <param name="kind">Without "lib".</param>
    /// <param name="visual">Without states: the picture stands on the middle of the footprint.</param>
    public PlaceUnderTest Kind(string name, string kind = "{}", string visual = "{}", string picture = "place/lamp")
    {
        var record = JObject.Parse(kind);
        record["lib"] = new JObject { ["object"] = name };
        record.TryAdd("type", "object");
        var looks = JObject.Parse(visual);
        looks.TryAdd("animation_behaviour", "Thing");
        if (!looks.ContainsKey("states") && !looks.ContainsKey("state_frames"))
            looks["state_frames"] = new JObject { ["start"] = Stand(picture, record["size"]) };
        _records.Add(($"configs/objects/{name}", record.ToString()));
        _records.Add(($"visuals/{name}", looks.ToString()));
        return this;
    }

    public PlaceUnderTest Put(string name, int x, int y, bool flip = false)
    {
        Place.ObjectsList.Add(new TokenLocationObject { Path = "objects/" + name, Position = new Vector2IntSys(x, y), Flip = flip });
        return this;
    }

    /// <summary>Floor everywhere, and an avatar that the player steers.</summary>
    public PlaceUnderTest Walkable(int x, int y, bool isAvatarInTheWay = false)
    {
        Kind("ground", """{ "type": "floor" }""");
        Kind("avatar", $$"""{ "type": "avatar", "blocking": {{(isAvatarInTheWay ? "true" : "false")}}, "state": { "start": { "controllable": true } } }""");
        for (int cell = 0; cell < Place.Size!.X * Place.Size.Y; cell++)
            Place.FloorsList.Add(new TokenLocationObject { Path = "objects/ground", Position = new Vector2IntSys(cell / Place.Size.Y, cell % Place.Size.Y) });
        return Put("avatar", x, y);
    }

    /// <summary>Loads the place as the game does. Again means that the player has left and come back.</summary>
    public PlaceUnderTest Open()
    {
        if (Location.IsAlive())
        {
            Location.DestroyLocation();
            _game.Step();
        }
        PackFolder.Write(Path.Combine(Storage.DataFolder, "content"), [.. _records]);
        ConfigManager.DropCache();
        ConfigManager.SetReady();
        typeof(VisualsManager).GetField("_visualsCache", System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)!
            .SetValue(VisualsManager.Instance, new Dictionary<string, JToken>());
        Location = LocationScene.Build(Place);
        Location.Setup(Place);
        LocationScene.Arrange(Location);
        return this;
    }

    /// <summary>One of the game's own places.</summary>
    public PlaceUnderTest Open(string location)
    {
        ConfigManager.SetReady();
        PlacePackage.Open(location["location/".Length..]);
        Location = LocationScene.Build(location);
        Location.Setup(location);
        LocationScene.Arrange(Location);
        return this;
    }

    public LocationObject Find(string name) => Location.Objects.FindByName("objects/" + name)!;

    public LocationObject? Add(string name, int x, int y, string? state = null) =>
        Location.AddObject(new TokenLocationObject { Path = "objects/" + name, Position = new Vector2IntSys(x, y) }, state);

    public void Step(float seconds = 0)
    {
        for (float time = 0; time <= seconds; time += 1 / 50f)
            _game.Step(1 / 50f);
    }

    /// <summary>What the game is told, as "event item value".</summary>
    public static List<string> Listen(params ReadOnlySpan<EventEnum> events)
    {
        var heard = new List<string>();
        foreach (var evt in events)
            SignalsContext.GetEventSignalByEvent(evt.ToString()).AddListener((name, item, _, value) => heard.Add($"{name} {item} {value}"));
        return heard;
    }

    public string? GetCurrentConfigsUpdateName() => "test";

    public bool IsLogLevelSupported(LogLevel level) => level == LogLevel.ERROR;

    public void LogInternal(LogLevel level, string message) => Faults.Add(message);

    public void Dispose()
    {
        if (Location.IsAlive())
            Location.DestroyLocation();
        BundlesCache.UnloadSceneBundle(withContainedAssets: true);
        EngineLog.Written -= Hear;
        _services.Dispose();
        (Log.Instance, BugTrack.Instance) = (null!, null!);
        _game.Dispose();
        LocationNeighbours.Reset();
        Directory.Delete(Storage.DataFolder, recursive: true);
    }

    private static JObject Stand(string picture, JToken? size)
    {
        var sprite = Assets.Get<Sprite>(picture)!;
        var (x, y) = size is null ? (1, 1) : ((int)size[0]!, (int)size[1]!);
        return new JObject
        {
            ["tile"] = picture,
            ["x"] = 25f * (y - x) - sprite.Pivot.X * sprite.Size.X / sprite.PixelsPerUnit,
            ["y"] = 50 - 12.5f * (x + y) - (1 - sprite.Pivot.Y) * sprite.Size.Y / sprite.PixelsPerUnit,
        };
    }

    private void Hear(LogEntry entry)
    {
        if (entry.Kind is LogKind.Error or LogKind.Exception)
            Faults.Add(entry.Text);
    }
}
